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

/** Returns the URL of a page that signs the shopper in on the website, and then opens the given page. */
const getSignInPageUrl = (redirectUrl: string) =>
  `${shopUrl}in/en/hybridwebview?webview=true&redirectUrl=${redirectUrl}`;

const removeHost = (url: string) => url.replace(/^https?:(?:\/\/)?[^/?#\\]*/i, '');

/**
 * Returns the URL of the profile page. In the web shop's URLs, "SAD" stands for the deletion of an account. `isSAD` is
 * true on iPhones and false on Android.
 */
function getProfilePageUrl(sitePath: string) {
  const profilePath = addQuery(addPathPrefix(sitePath), `webview=true&isSAD=${Platform.OS === 'ios'}`);
  return getSignInPageUrl(encodeURIComponent(profilePath));
}

function getAccountPageUrl(sitePath: string) {
  // Unencoded, these characters would end the parameter that contains the path.
  const accountPath = addPathPrefix(sitePath).replaceAll('&', '%26').replaceAll('#', '%23');
  return getSignInPageUrl(accountPath);
}

/**
 * Returns a path without its query, because the query could mention an account page. If the path contains special
 * characters, it may lead to another page than it seems. Then an empty text is returned.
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
  const isOtherWebsite = fullUrl !== undefined && !exclueOtherDomains(fullUrl);
  // Only the shops' own pages may get the session. A link to another website could contain the path of an account page.
  if (isOtherWebsite) return { address: fullUrl, needsSession: false };

  const sitePath = fullUrl ? removeHost(fullUrl) : link;
  const safePath = getSafePath(sitePath);
  const needsSession = isSessionBasedUrl(safePath);
  if (safePath.includes('/webviewreviews')) {
    return { address: toShopUrl(addPathPrefix(sitePath)), needsSession };
  }
  if (safePath.includes('/profile')) {
    // A link to the page after the deletion doesn't mean that the shopper has deleted their account.
    const isProfile = !safePath.includes('/SAD/');
    return { address: getProfilePageUrl(sitePath), needsSession, isProfile };
  }
  if (needsSession) return { address: getAccountPageUrl(sitePath), needsSession };
  return { address: fullUrl ?? addQuery(toShopUrl(sitePath), 'webview=true'), needsSession };
}
