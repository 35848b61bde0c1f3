import { WebView } from 'react-native-webview';

export interface HtmlPageProps {
  html: string;
  title: string;
  testID?: string;
}

/**
 * Shows a page from an HTML string. Its links don't open, and it can't load anything over an unencrypted connection.
 */
export const HtmlPage = ({ html, testID }: HtmlPageProps) => (
  <WebView
    testID={testID}
    source={{ html }}
    // Android and iOS open URLs outside this list in other apps, without calling `onShouldStartLoadWithRequest`.
    originWhitelist={['*']}
    onShouldStartLoadWithRequest={({ url }) => url === 'about:blank'}
    mixedContentMode="never"
    javaScriptEnabled
    domStorageEnabled
    scalesPageToFit
    // Android would enlarge the text by the phone's font size setting, but the page is laid out for its own sizes.
    textZoom={100}
    startInLoadingState
  />
);
