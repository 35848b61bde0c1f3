import type { HtmlPageProps } from './index';

/** The app's letters, which a page without an origin finds nowhere. */
const getFontStyles = () => document.getElementById('expo-generated-fonts')?.outerHTML ?? '';

/** As in the app, no scrollbar stands beside the page, and browsers leave its colours alone. */
const PAGE_STYLES =
  '<style>html{scrollbar-width:none;color-scheme:only light;forced-color-adjust:none}</style>';

/** Without an origin, the page's scripts find nothing of what the app has stored. */
export const HtmlPage = ({ html, title, testID }: HtmlPageProps) => (
  <iframe
    title={title}
    data-testid={testID}
    srcDoc={html + getFontStyles() + PAGE_STYLES}
    sandbox="allow-scripts"
    style={{ border: 0, flex: 1, width: '100%' }}
  />
);
