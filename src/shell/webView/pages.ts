/** Both pages are loaded from this file. With a file for each, a browser would load their shared code at the start. */
export { default as SitePage } from '../navigator/SitePage';
export { default as WebViewPage } from './WebViewPage';
