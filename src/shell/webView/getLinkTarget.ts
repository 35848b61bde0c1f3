import { isAppRedirectionUrl } from '@/services/encoding';
import { exclueOtherDomains as isShopLink } from '@/services/navigation/links';
import { HOME_PATH } from '@/services/navigation/routes';
import { getWebPage } from './getWebPage';

const isHomePage = (url: string) => /\/in\/en[/#]?$/.test(url.split('?')[0] ?? '');

export type LinkTarget =
  /** A page that the web view loads. */
  | { kind: 'page' }
  /** The page that the web shop shows after the shopper has deleted their account. */
  | { kind: 'accountDeleted' }
  /** A screen of the app. It opens above the web view or replaces it. */
  | { kind: 'screen'; path: string; replacesWebView: boolean };

/**
 * Decides what a link in the web view opens. Some of the web shop's pages have a screen in the app. `initialPath` is
 * the path that the web view was opened with.
 */
export function getLinkTarget(url: string, initialPath: string): LinkTarget {
  // The app signs the shopper out when this page opens, but a link to it must not be enough for that. So the page must
  // belong to the shop, and the web view must have been opened with the profile page.
  const isDeletionPage = /\/SAD\/success\/?$/.test(url.split(/[?#]/)[0] ?? '') && isShopLink(url);
  if (isDeletionPage && getWebPage(initialPath).isProfile) return { kind: 'accountDeleted' };

  // The app has its own home screen. If the web view was opened with the home page's path all the same, every link in it
  // leads to that screen.
  const opensHome = isHomePage(initialPath) || isHomePage(url);
  const opensAccount = /\/my-account\/?$/.test(url);
  const opensScreen = opensHome || opensAccount || isAppRedirectionUrl(url);
  if (!opensScreen) return { kind: 'page' };
  // After the shopper has joined the membership programme, the basket replaces the web view.
  const replacesWebView = initialPath.includes('/enroll') && url.includes('/cart');
  if (opensHome) return { kind: 'screen', path: HOME_PATH, replacesWebView };
  if (opensAccount) return { kind: 'screen', path: '/menu', replacesWebView };
  // The links on the web shop's favourites page end with this text. The app's screens don't need it.
  return { kind: 'screen', path: url.replace(/#fromFavouritesPage$/, ''), replacesWebView };
}
