import { Platform } from 'react-native';
import { getApiBaseUrl } from '@/config/apiConfig';
import { BUILD_CONCEPT, runtimePageProps } from '@/config/build';
import { isSessionBasedUrl } from '@/services/encoding';
import { addPathPrefix, isShopLink, toHttpsUrlUnlessPath } from '@/services/navigation/links';

const shopUrl = getApiBaseUrl(BUILD_CONCEPT);
const { prefixUrl } = runtimePageProps;

/** Adds "/in/en" to a path, unless the path already begins with it. */
const addCountryAndLanguage = (path: string) =>
  path.startsWith(`${prefixUrl}/`) ? path : addPathPrefix(path, prefixUrl);
const toShopUrl = (path: string) => shopUrl + path.replace(/^\/+/, '');
/** Adds parameters to the query of a path, before its fragment. */
const addQuery = (path: string, query: string) =>
  path.replace(/^[^#]*/, (start) => `${start}${start.includes('?') ? '&' : '?'}${query}`);

/** Returns the URL of a page that signs the shopper in to the web shop, and then opens the given URL. */
const getSignInPageUrl = (redirectUrl: string) =>
  `${shopUrl}in/en/hybridwebview?webview=true&redirectUrl=${redirectUrl}`;

const removeHost = (url: string) => url.replace(/^https?:(?:\/\/)?[^/?#\\]*/i, '');

function getProfileUrlViaSignIn(sitePath: string) {
  // In the web shop's URLs, "SAD" stands for the deletion of an account.
  const allowsAccountDeletion = Platform.OS === 'ios';
  const query = `webview=true&isSAD=${allowsAccountDeletion}`;
  const profilePath = addQuery(addCountryAndLanguage(sitePath), query);
  return getSignInPageUrl(encodeURIComponent(profilePath));
}

function getAccountUrlViaSignIn(sitePath: string) {
  // Encode these characters, because they would end the parameter that contains the path.
  const accountPath = addCountryAndLanguage(sitePath).replaceAll('&', '%26').replaceAll('#', '%23');
  return getSignInPageUrl(accountPath);
}

/**
 * Returns the path without its query and fragment, because these could mention an account page. If the path contains
 * special characters, returns an empty string, because it could look like an account page but lead to another page.
 */
const getPlainPath = (sitePath: string) => /^(?:\/[\w-]+)+\/?(?=[?#]|$)/.exec(sitePath)?.[0] ?? '';

export interface WebPage {
  url: string;
  needsSession: boolean;
  /** Whether this is the profile page, where shoppers can delete their account. */
  isProfile?: boolean;
}

/** Decides which URL the web view loads for a path, and whether the page gets the shopper's session. */
export function getWebPage(path: string): WebPage {
  const link = path.trim();
  const fullUrl = toHttpsUrlUnlessPath(link);
  const isOtherWebsite = fullUrl !== undefined && !isShopLink(fullUrl);
  // Another website never gets the session, even if its path looks like an account page.
  if (isOtherWebsite) return { url: fullUrl, needsSession: false };

  const sitePath = fullUrl ? removeHost(fullUrl) : link;
  const plainPath = getPlainPath(sitePath);
  const needsSession = isSessionBasedUrl(plainPath);
  if (plainPath.includes('/webviewreviews')) {
    return { url: toShopUrl(addCountryAndLanguage(sitePath)), needsSession };
  }
  if (plainPath.includes('/profile')) {
    // "/SAD/" is part of the page that appears after a deletion. A link to that page doesn't mean that the shopper has
    // deleted their account.
    const isProfile = !plainPath.includes('/SAD/');
    return { url: getProfileUrlViaSignIn(sitePath), needsSession, isProfile };
  }
  if (needsSession) return { url: getAccountUrlViaSignIn(sitePath), needsSession };
  return { url: fullUrl ?? addQuery(toShopUrl(sitePath), 'webview=true'), needsSession };
}
