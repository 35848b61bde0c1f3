/** Decides what happens when the web view is about to load a page. Some pages have a screen in the app. */

import { isAppRedirectionUrl } from '@/services/encoding';
import { exclueOtherDomains } from '@/services/navigation/links';
import { HOME_PATH } from '@/services/navigation/routes';
import { getWebPage } from './getWebPage';

const isHomePage = (url: string) => /\/in\/en[/#]?$/.test(url.split('?')[0] ?? '');

export type PageRequest =
  /** The web view loads the page. */
  | { kind: 'page' }
  /** The shopper has deleted their account. */
  | { kind: 'accountDeleted' }
  /** A screen of the app opens, above the web view or in its place. */
  | { kind: 'screen'; path: string; replacesPage: boolean };

/** Classifies the page that is about to load. `initialPath` is the path that the web view was opened with. */
export function classifyPageRequest(url: string, initialPath: string): PageRequest {
  // This page signs the shopper out. So it must belong to the shop and follow the profile page. It isn't enough if a
  // link mentions it in its query.
  const isDeletionPage = /\/SAD\/success\/?$/.test(url.split(/[?#]/)[0] ?? '') && exclueOtherDomains(url);
  if (isDeletionPage && getWebPage(initialPath).isProfile) return { kind: 'accountDeleted' };

  const opensHome = isHomePage(initialPath) || isHomePage(url);
  const opensAccount = /\/my-account\/?$/.test(url);
  const opensScreen = opensHome || opensAccount || isAppRedirectionUrl(url);
  if (!opensScreen) return { kind: 'page' };
  // After the shopper has joined the membership programme, the basket replaces the web view.
  const replacesPage = initialPath.includes('/enroll') && url.includes('/cart');
  if (opensHome) return { kind: 'screen', path: HOME_PATH, replacesPage };
  if (opensAccount) return { kind: 'screen', path: '/menu', replacesPage };
  return { kind: 'screen', path: url.replace(/#fromFavouritesPage$/, ''), replacesPage };
}
