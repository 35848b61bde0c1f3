import { Platform } from 'react-native';
import { getApiBaseUrl } from '@/config/apiConfig';
import { BUILD_CONCEPT, runtimePageProps } from '@/config/build';
import { isSessionBasedUrl } from '@/services/encoding';
import { exclueOtherDomains, formEncodedUrl, toHttpsUrl } from '@/services/navigation/links';

const shopUrl = getApiBaseUrl(BUILD_CONCEPT);
const { prefixUrl } = runtimePageProps;

/** Adds "/in/en" to a path, unless the path already begins with it. */
const addCountryAndLanguage = (path: string) =>
  path.startsWith(`${prefixUrl}/`) ? path : formEncodedUrl(path, prefixUrl);
const toShopUrl = (path: string) => shopUrl + path.replace(/^\/+/, '');
/** Adds parameters to the query of a path, before its fragment. */
const addQuery = (path: string, query: string) =>
  path.replace(/^[^#]*/, (start) => `${start}${start.includes('?') ? '&' : '?'}${query}`);

/** Returns the URL of a page that signs the shopper in to the web shop, and then opens the given URL. */
const getSignInPageUrl = (redirectUrl: string) =>
  `${shopUrl}in/en/hybridwebview?webview=true&redirectUrl=${redirectUrl}`;

const removeHost = (url: string) => url.replace(/^https?:(?:\/\/)?[^/?#\\]*/i, '');

/**
 * In the web shop's URLs, "SAD" stands for the deletion of an account. `isSAD` must be true on iPhones and false on
 * Android.
 */
function getProfilePageUrl(sitePath: string) {
  const profilePath = addQuery(
    addCountryAndLanguage(sitePath),
    `webview=true&isSAD=${Platform.OS === 'ios'}`,
  );
  return getSignInPageUrl(encodeURIComponent(profilePath));
}

function getAccountPageUrl(sitePath: string) {
  // Encode these characters, because they would end the parameter that contains the path.
  const accountPath = addCountryAndLanguage(sitePath).replaceAll('&', '%26').replaceAll('#', '%23');
  return getSignInPageUrl(accountPath);
}

/**
 * Returns the path without its query. If it contains special characters, returns an empty string, because such a path
 * could look like an account page but lead to another page.
 */
const getPathIfSafe = (sitePath: string) => /^(?:\/[\w-]+)+\/?(?=[?#]|$)/.exec(sitePath)?.[0] ?? '';

export interface WebPage {
  url: string;
  needsSession: boolean;
  /** Whether this is the profile page, where shoppers can delete their account. */
  isProfile?: boolean;
}

/** Decides which URL the web view loads for a path, and whether the page gets the shopper's session. */
export function getWebPage(path: string): WebPage {
  const link = path.trim();
  const fullUrl = toHttpsUrl(link);
  const isOtherWebsite = fullUrl !== undefined && !exclueOtherDomains(fullUrl);
  // Another website never gets the session, even if its path looks like an account page.
  if (isOtherWebsite) return { url: fullUrl, needsSession: false };

  const sitePath = fullUrl ? removeHost(fullUrl) : link;
  const safePath = getPathIfSafe(sitePath);
  const needsSession = isSessionBasedUrl(safePath);
  if (safePath.includes('/webviewreviews')) {
    return { url: toShopUrl(addCountryAndLanguage(sitePath)), needsSession };
  }
  if (safePath.includes('/profile')) {
    // "/SAD/" is part of the page that appears after a deletion. A link to that page doesn't mean that the shopper has
    // deleted their account.
    const isProfile = !safePath.includes('/SAD/');
    return { url: getProfilePageUrl(sitePath), needsSession, isProfile };
  }
  if (needsSession) return { url: getAccountPageUrl(sitePath), needsSession };
  return { url: fullUrl ?? addQuery(toShopUrl(sitePath), 'webview=true'), needsSession };
}
