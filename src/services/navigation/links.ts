/** Reads and builds links of the web shop. */
import { settings } from 'build:settings';
import { getApiBaseUrl } from '@/config/apiConfig';
import { BUILD_CONCEPT, runtimePageProps } from '@/config/build';
import { logFailure, logInfo } from '@/platform/log';
import { buildUrl } from '../http';
import { getCookie } from '../session/cookies';
import { HOME_PATH } from './routes';

/**
 * Returns the host of a link, also if its scheme is missing or is that of the app. Returns an empty text for a path.
 */
function hostOf(link: string) {
  const authority = /^(?:(?:https?|kv\w+):)?(?:\/\/)?([^/?#]*)/i.exec(link)?.[1] ?? '';
  // Browsers end the host at a backslash, iPhones don't. So it is unclear where such a link leads, and it gets no host.
  if (authority.includes('\\')) return '';
  return authority
    .slice(authority.lastIndexOf('@') + 1)
    .replace(/:\d*$/, '')
    .toLowerCase();
}

const SHOP_HOSTS = [...Object.values(settings.webShopHosts), hostOf(getApiBaseUrl(BUILD_CONCEPT))];

/**
 * Returns true if the link leads to one of the four shops. Only the host counts, not a shop's name elsewhere in the
 * link.
 */
export const exclueOtherDomains = (link: string) => {
  const host = hostOf(link);
  return SHOP_HOSTS.some((shopHost) => host === shopHost || host.endsWith(`.${shopHost}`));
};

/** Converts a link to an "https" URL, also if it has no scheme or that of the app. Returns undefined for a path. */
export function toFullUrl(link: string) {
  if (link.startsWith('/')) return undefined;
  const webLink = link.replace(/^kv\w+:/i, 'https:');
  if (/^https?:/i.test(webLink)) return webLink;
  const beginsWithHost = exclueOtherDomains(link) || /^[^/?#:]*\.(?:in|com)\b/.test(link);
  return beginsWithHost ? `https://${link}` : undefined;
}

/** Returns true if the link leads to another website than the shops'. */
export function isExternalLink(link: string) {
  const url = toFullUrl(link);
  return !!url && !exclueOtherDomains(url);
}

/** Removes the scheme and the host from a link. Returns the home page's path if nothing is left. */
export const toSitePath = (link = '') => link.replace(/^[a-z][a-z\d+.-]*:\/\/[^/]*/i, '') || HOME_PATH;

const createIdParser = (marker: string) => (path: string) => {
  const id = path.split(marker)[1]?.split(/\/?(?:[?#]|$)/)[0];
  return id === undefined ? null : decodeIfPossible(id);
};

/**
 * These functions return the id that follows the marker in a path. They return null if the path doesn't have the
 * marker.
 */
export const getProductId = createIdParser('/p/');
export const getDepartmentId = createIdParser('/department/');
export const getSisId = createIdParser('/sis/');
export const getOrderCode = createIdParser('/orderConfirmation/');

/** Decodes a text from a link. Returns it unchanged if it has an invalid escape, such as a single "%". */
export function decodeIfPossible(text: string) {
  try {
    return decodeURIComponent(text);
  } catch {
    return text;
  }
}

/**
 * Returns the query parameters of a link. Decodes the link before splitting it, because campaign links are often
 * encoded as a whole. Also accepts `utm_source-push` for `utm_source=push`, because push messages use it.
 */
export function getParamsFromURL(link = ''): Readonly<Record<string, string>> {
  let decoded: string;
  try {
    decoded = decodeURIComponent(link);
  } catch (error) {
    logFailure('Failed to parse string:', error);
    return {};
  }
  // Without a question mark, the whole text is the query.
  const [query = ''] = (decoded.split('?')[1] ?? decoded).split('#');
  const pairs = query.split('&').map((pair) => {
    const separator = pair.includes('=') ? '=' : '-';
    const [name = '', value = ''] = pair.split(separator).map(decodeIfPossible);
    return [name, value] as const;
  });
  return Object.fromEntries(pairs.filter(([name]) => name));
}

/** Returns the campaign parameters of the link that opened the app, for reports. */
export const prepareReferralEventData = ({
  utm_source = '',
  utm_medium = '',
  utm_campaign = '',
}: Readonly<Record<string, string>>) => ({
  screenName: 'SplashScreen',
  utm_source,
  utm_medium,
  utm_campaign,
});

/** The address that the shops' content uses for a banner or text without a link. */
export const NO_LINK = 'javascript:void(0)';

interface ListingRouter {
  query?: { vse?: string; contentId?: string };
}

/**
 * Converts a link in the shops' content to a path of the app. On a listing page, adds the page's `vse` and `contentId`
 * to the path.
 */
export function formEncodedUrl(path = '', prefix = '', { query }: ListingRouter = {}) {
  if (!path) return prefix;
  if (path.startsWith('http') || path === NO_LINK) return path;
  const sitePath = prefix + path;
  try {
    decodeURIComponent(sitePath);
  } catch {
    // The path has an invalid escape, such as a single "%".
    logInfo('Wrong url: ', sitePath);
    return encodeURI(sitePath);
  }
  if (!query?.vse) return sitePath;
  return buildUrl(sitePath, '', { vse: query.vse, contentId: query.contentId || undefined });
}

/** Encodes ":" in a search term or filter, because a listing's query uses ":" to separate them. */
export const encodeQueryPart = (text: string) => text.replaceAll(':', '%3A');
export const parseQueryParts = (query: string) => query.split(':').map((part) => part.replaceAll('%3A', ':'));

/**
 * Builds the path of a listing. Encodes the query only if necessary, so that simple links look like those of the web
 * shop.
 */
const getListingPath = (query: string) =>
  `/search?q=${/[&?#%=+]/.test(query) ? encodeURIComponent(query) : query}`;

/** Returns the path of the listing with the results of a search. */
export const getSearchPath = (term: string) => getListingPath(encodeQueryPart(term));

/** Returns the path of the listing with all products of a promotion. */
export const getPromotionPath = (title: string) =>
  getListingPath(`:allPromotions.${runtimePageProps.lang}:${encodeQueryPart(title)}`);

/** Returns whether the shop runs on a kiosk in a store. The app has no cookies, so it never does. */
export const isKioskBasedOnCookie = () => getCookie('isKiosk') === 'true';

/** Returns the operating system that the browser reports. The app has no browser, so it is always empty. */
export const getOSInfo = (): 'Android' | 'iOS' | '' => '';
