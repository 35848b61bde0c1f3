/** What becomes of a page that the web view is about to load: most stay, some have a screen of the app's own. */

import { isAppRedirectionUrl } from '@/services/encoding';
import { exclueOtherDomains } from '@/services/navigation/links';
import { HOME_PATH } from '@/services/navigation/routes';
import { pageAddress } from './pageAddress';

const isHome = (url: string) => /\/in\/en[/#]?$/.test(url.split('?')[0] ?? '');

export type PageRequest =
  | { kind: 'page' }
  | { kind: 'accountDeleted' }
  /** Shown natively, above the web view or in its place. */
  | { kind: 'screen'; path: string; replacesPage: boolean };

export function judgeRequest(url: string, openedWith: string): PageRequest {
  // Signs the shopper out, so no link, foreign page or query may say it: only the page on which they delete it.
  const isDeleted = /\/SAD\/success\/?$/.test(url.split(/[?#]/)[0] ?? '') && exclueOtherDomains(url);
  if (isDeleted && pageAddress(openedWith).isProfile) return { kind: 'accountDeleted' };
  const home = isHome(openedWith) || isHome(url);
  const account = /\/my-account\/?$/.test(url);
  if (!isAppRedirectionUrl(url) && !account && !home) return { kind: 'page' };
  const path = home ? HOME_PATH : account ? '/menu' : url.replace(/#fromFavouritesPage$/, '');
  return { kind: 'screen', path, replacesPage: openedWith.includes('/enroll') && url.includes('/cart') };
}
