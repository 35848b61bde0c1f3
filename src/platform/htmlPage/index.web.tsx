import type { HtmlPageProps } from './index';

/** The app's letters, which a page without an origin finds nowhere. */
const letters = () => document.getElementById('expo-generated-fonts')?.outerHTML ?? '';

/** Without an origin, the page's scripts find nothing of what the app has stored. */
export const HtmlPage = ({ html, title, testID }: HtmlPageProps) => (
  <iframe
    title={title}
    data-testid={testID}
    srcDoc={html + letters()}
    sandbox="allow-scripts"
    style={{ border: 0, flex: 1, width: '100%' }}
  />
);
