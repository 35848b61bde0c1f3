/** In one file for the browser: whatever two late files share, the app's first load would bring. */
export { default as SitePage } from '../navigator/SitePage';
export { default as WebViewPage } from './WebViewPage';
