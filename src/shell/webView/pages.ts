/**
 * Import both pages from this file. If they were imported separately, a browser would load the code that they share at
 * the start of the app.
 */
export { default as FallbackWebPage } from '../navigator/FallbackWebPage';
export { default as WebViewPage } from './WebViewPage';
