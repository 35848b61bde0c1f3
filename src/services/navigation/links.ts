/** Reading and building the web shop's links. */
import { settings } from 'build:settings';
import { getApiBaseUrl } from '@/config/apiConfig';
import { BUILD_CONCEPT, runtimePageProps } from '@/config/build';
import { logFailure, logInfo } from '@/platform/log';
import { buildUrl } from '../http';
import { getCookie } from '../session/cookies';
import { HOME_PATH } from './routes';

/** The host of a link with a scheme of the web or the apps, or with none; empty for a bare path. */
function hostOf(link: string) {
  const authority = /^(?:(?:https?|kv\w+):)?(?:\/\/)?([^/?#]*)/i.exec(link)?.[1] ?? '';
  // Browsers end a host at a backslash, iPhones don't: nobody can tell where such a link leads.
  if (authority.includes('\\')) return '';
  return authority
    .slice(authority.lastIndexOf('@') + 1)
    .replace(/:\d*$/, '')
    .toLowerCase();
}

const ownHosts = [...Object.values(settings.webShopHosts), hostOf(getApiBaseUrl(BUILD_CONCEPT))];

/** Whether a link leads to one of the four shops. Its host decides, not a name that stands somewhere in it. */
export const exclueOtherDomains = (link: string) => {
  const host = hostOf(link);
  return ownHosts.some((own) => host === own || host.endsWith(`.${own}`));
};

/** A whole address, even where its scheme is the app's own or left out; undefined for a path of the shop. */
export function wholeAddress(link: string) {
  if (link.startsWith('/')) return undefined;
  const usual = link.replace(/^kv\w+:/i, 'https:');
  if (/^https?:/i.test(usual)) return usual;
  return exclueOtherDomains(link) || /^[^/?#:]*\.(?:in|com)\b/.test(link) ? `https://${link}` : undefined;
}

/** Whether the web view would load the link from somebody else's host. */
export function leadsAway(link: string) {
  const whole = wholeAddress(link);
  return !!whole && !exclueOtherDomains(whole);
}

/** The site path of a link, with its query; a path stays as it is. */
export const sitePathOf = (link = '') => link.replace(/^[a-z][a-z\d+.-]*:\/\/[^/]*/i, '') || HOME_PATH;

const textBehind = (marker: string) => (path: string) => {
  const text = path.split(marker)[1]?.split(/\/?(?:[?#]|$)/)[0];
  return text === undefined ? null : decodedOrAsIs(text);
};

/** The id behind the marker, up to the query or fragment; null when the path holds no such marker. */
export const getProductId = textBehind('/p/');
export const getDepartmentId = textBehind('/department/');
export const getSisId = textBehind('/sis/');
export const getOrderCode = textBehind('/orderConfirmation/');

export function decodedOrAsIs(text: string) {
  try {
    return decodeURIComponent(text);
  } catch {
    return text;
  }
}

/**
 * The query of a link. Campaign links are often encoded as a whole, so the link is decoded before it is split; push
 * messages write `utm_source-push` for `utm_source=push`.
 */
export function getParamsFromURL(link = ''): Readonly<Record<string, string>> {
  let decoded: string;
  try {
    decoded = decodeURIComponent(link);
  } catch (error) {
    logFailure('Failed to parse string:', error);
    return {};
  }
  const [start = '', behind = start] = decoded.split('?');
  const [query = ''] = behind.split('#');
  const pairs = query.split('&').map((pair) => {
    const [name = '', value = ''] = pair.split(pair.includes('=') ? '=' : '-').map(decodedOrAsIs);
    return [name, value] as const;
  });
  return Object.fromEntries(pairs.filter(([name]) => name));
}

/** Which campaign brought the shopper, for reports. */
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

/** What the shops' content writes where a tap leads nowhere. */
export const NOWHERE = 'javascript:void(0)';

interface Router {
  query?: { vse?: string; contentId?: string };
}

/** The site path that a link of the shops' content leads to. */
export function formEncodedUrl(path = '', prefix = '', { query }: Router = {}) {
  if (!path) return prefix;
  if (path.startsWith('http') || path === NOWHERE) return path;
  const sitePath = prefix + path;
  try {
    decodeURIComponent(sitePath);
  } catch {
    logInfo('Wrong url: ', sitePath);
    return encodeURI(sitePath);
  }
  return query?.vse
    ? buildUrl(sitePath, '', { vse: query.vse, contentId: query.contentId || undefined })
    : sitePath;
}

/** A listing's query joins a term and filters with ":". Where that sign is their own, it is written encoded. */
export const queryPart = (text: string) => text.replaceAll(':', '%3A');
export const queryPartsOf = (query: string) => query.split(':').map((part) => part.replaceAll('%3A', ':'));

/** It reads a plain query as it stands, so that links of the web shop stay the same. */
const queryPath = (query: string) =>
  `/search?q=${/[&?#%=+]/.test(query) ? encodeURIComponent(query) : query}`;

/** The listing of a search. */
export const searchPath = (term: string) => queryPath(queryPart(term));

/** The listing of what a promotion counts for. */
export const promotionPath = (title: string) =>
  queryPath(`:allPromotions.${runtimePageProps.lang}:${queryPart(title)}`);

/** Whether the web shop runs on a store's own screen. */
export const isKioskBasedOnCookie = () => getCookie('isKiosk') === 'true';

/** The system that a browser names. A phone's runtime names none, which decides how payment apps are opened. */
export const getOSInfo = (): 'Android' | 'iOS' | '' => '';
