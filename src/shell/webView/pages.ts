/** Both pages share this file. In separate files, a browser would load their common code when the app starts. */
export { default as SitePage } from '../navigator/SitePage';
export { default as WebViewPage } from './WebViewPage';
