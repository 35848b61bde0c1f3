import type { HtmlPageProps } from './index';

/** Without an origin, the page's scripts find nothing of what the app has stored. */
export const HtmlPage = ({ html, title, testID }: HtmlPageProps) => (
  <iframe
    title={title}
    data-testid={testID}
    srcDoc={html}
    sandbox="allow-scripts"
    style={{ border: 0, flex: 1, width: '100%' }}
  />
);
