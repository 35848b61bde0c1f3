/** Decides what happens when the web view is about to load a page. Some pages have a screen in the app. */

import { isAppRedirectionUrl } from '@/services/encoding';
import { exclueOtherDomains } from '@/services/navigation/links';
import { HOME_PATH } from '@/services/navigation/routes';
import { getWebPage } from './getWebPage';

const isHomePage = (url: string) => /\/in\/en[/#]?$/.test(url.split('?')[0] ?? '');

export type PageRequest =
  | { kind: 'page' }
  | { kind: 'accountDeleted' }
  /** Opens a screen of the app, above the web view or in its place. */
  | { kind: 'screen'; path: string; replacesPage: boolean };

/** Classifies the page that is about to load. `initialPath` is the path that the web view was opened with. */
export function classifyPageRequest(url: string, initialPath: string): PageRequest {
  // This signs the shopper out. So it must be a page of the shop, reached from the profile page, and not only mentioned
  // in a link's query.
  const isDeletionPage = /\/SAD\/success\/?$/.test(url.split(/[?#]/)[0] ?? '') && exclueOtherDomains(url);
  if (isDeletionPage && getWebPage(initialPath).isProfile) return { kind: 'accountDeleted' };

  const opensHome = isHomePage(initialPath) || isHomePage(url);
  const opensAccount = /\/my-account\/?$/.test(url);
  if (!isAppRedirectionUrl(url) && !opensAccount && !opensHome) return { kind: 'page' };
  const replacesPage = initialPath.includes('/enroll') && url.includes('/cart');
  if (opensHome) return { kind: 'screen', path: HOME_PATH, replacesPage };
  if (opensAccount) return { kind: 'screen', path: '/menu', replacesPage };
  return { kind: 'screen', path: url.replace(/#fromFavouritesPage$/, ''), replacesPage };
}
