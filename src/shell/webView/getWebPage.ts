/** Decides which web page the web view loads for a path, and whether that page gets the shopper's session. */
import { Platform } from 'react-native';
import { getApiBaseUrl } from '@/config/apiConfig';
import { BUILD_CONCEPT, runtimePageProps } from '@/config/build';
import { isSessionBasedUrl } from '@/services/encoding';
import { exclueOtherDomains, formEncodedUrl, toFullUrl } from '@/services/navigation/links';

const shopUrl = getApiBaseUrl(BUILD_CONCEPT);
const { prefixUrl } = runtimePageProps;

const addPathPrefix = (path: string) =>
  path.startsWith(`${prefixUrl}/`) ? path : formEncodedUrl(path, prefixUrl);
const toShopUrl = (path: string) => shopUrl + path.replace(/^\/+/, '');
/** Adds parameters to the query of a path, before its fragment. */
const addQuery = (path: string, query: string) =>
  path.replace(/^[^#]*/, (page) => `${page}${page.includes('?') ? '&' : '?'}${query}`);

/** Returns the URL of a page that signs the shopper in on the website, and then redirects to the given page. */
const getSignInPageUrl = (redirectUrl: string) =>
  `${shopUrl}in/en/hybridwebview?webview=true&redirectUrl=${redirectUrl}`;

const removeHost = (url: string) => url.replace(/^https?:(?:\/\/)?[^/?#\\]*/i, '');

/**
 * Returns the path without its query, which might contain the path of an account page too. Returns an empty text if the
 * path contains special characters, because it may then lead to another page.
 */
const getSafePath = (sitePath: string) => /^(?:\/[\w-]+)+\/?(?=[?#]|$)/.exec(sitePath)?.[0] ?? '';

export interface WebPage {
  address: string;
  needsSession: boolean;
  /** Whether this is the profile page. Only there can shoppers delete their account. */
  isProfile?: boolean;
}

export function getWebPage(path: string): WebPage {
  const link = path.trim();
  const fullUrl = toFullUrl(link);
  // Only the shops' own pages may get the session. A link to another website could contain the path of an account page.
  if (fullUrl && !exclueOtherDomains(fullUrl)) return { address: fullUrl, needsSession: false };

  const sitePath = fullUrl ? removeHost(fullUrl) : link;
  const page = getSafePath(sitePath);
  const needsSession = isSessionBasedUrl(page);
  if (page.includes('/webviewreviews')) return { address: toShopUrl(addPathPrefix(sitePath)), needsSession };
  if (page.includes('/profile')) {
    const target = addQuery(addPathPrefix(sitePath), `webview=true&isSAD=${Platform.OS === 'ios'}`);
    // A link to the page after the deletion doesn't mean that the shopper has deleted their account.
    const isProfile = !page.includes('/SAD/');
    return { address: getSignInPageUrl(encodeURIComponent(target)), needsSession, isProfile };
  }
  if (needsSession) {
    const target = addPathPrefix(sitePath).replaceAll('&', '%26').replaceAll('#', '%23');
    return { address: getSignInPageUrl(target), needsSession };
  }
  return { address: fullUrl ?? addQuery(toShopUrl(sitePath), 'webview=true'), needsSession };
}
