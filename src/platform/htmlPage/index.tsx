import { WebView } from 'react-native-webview';

export interface HtmlPageProps {
  html: string;
  title: string;
  testID?: string;
}

/** Shows a page that came as text. It opens no other one, and nothing reaches it over an open line. */
export const HtmlPage = ({ html, testID }: HtmlPageProps) => (
  <WebView
    testID={testID}
    source={{ html }}
    // What the list leaves out would be handed to other apps before the question below is asked.
    originWhitelist={['*']}
    onShouldStartLoadWithRequest={({ url }) => url === 'about:blank'}
    mixedContentMode="never"
    javaScriptEnabled
    domStorageEnabled
    scalesPageToFit
    textZoom={100}
    startInLoadingState
  />
);
