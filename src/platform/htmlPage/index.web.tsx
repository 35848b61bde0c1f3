import type { HtmlPageProps } from './index';

/** Returns the styles that define the app's fonts. The HTML page can't load them itself, because it has no origin. */
const getFontStyles = () => document.getElementById('expo-generated-fonts')?.outerHTML ?? '';

/** Hide the scrollbar and keep browsers from changing the colours, as in the rest of the app. */
const PAGE_STYLES =
  '<style>html{scrollbar-width:none;color-scheme:only light;forced-color-adjust:none}</style>';

/** Shows a page from an HTML string. The page has no origin, so its scripts can't read what the app has stored. */
export const HtmlPage = ({ html, title, testID }: HtmlPageProps) => (
  <iframe
    title={title}
    data-testid={testID}
    srcDoc={html + getFontStyles() + PAGE_STYLES}
    sandbox="allow-scripts"
    style={{ border: 0, flex: 1, width: '100%' }}
  />
);
