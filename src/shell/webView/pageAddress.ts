/** Which address the web view loads for a path, and whether it is told who the shopper is. */
import { Platform } from 'react-native';
import { getApiBaseUrl } from '@/config/apiConfig';
import { BUILD_CONCEPT, runtimePageProps } from '@/config/build';
import { isSessionBasedUrl } from '@/services/encoding';
import { exclueOtherDomains, formEncodedUrl, wholeAddress } from '@/services/navigation/links';

const base = getApiBaseUrl(BUILD_CONCEPT);
const { prefixUrl } = runtimePageProps;

const withPrefix = (path: string) =>
  path.startsWith(`${prefixUrl}/`) ? path : formEncodedUrl(path, prefixUrl);
const below = (path: string) => base + path.replace(/^\/+/, '');
const flagged = (path: string, flags: string) =>
  path.replace(/^[^#]*/, (page) => `${page}${page.includes('?') ? '&' : '?'}${flags}`);

/** The page that signs the shopper in on the web and then leads on. */
const hybridPage = (redirectUrl: string) =>
  `${base}in/en/hybridwebview?webview=true&redirectUrl=${redirectUrl}`;

const withoutHost = (address: string) => address.replace(/^https?:(?:\/\/)?[^/?#\\]*/i, '');

/** The path of an account page; a query may name one too, and a path with signs in it may lead elsewhere. */
const plainPath = (sitePath: string) => /^(?:\/[\w-]+)+\/?(?=[?#]|$)/.exec(sitePath)?.[0] ?? '';

export interface PageAddress {
  address: string;
  needsSession: boolean;
  /** Only there can shoppers delete their account. */
  isProfile?: boolean;
}

export function pageAddress(path: string): PageAddress {
  const link = path.trim();
  const whole = wholeAddress(link);
  // Only our own pages may learn of the session: a foreign link could name an account page, too.
  if (whole && !exclueOtherDomains(whole)) return { address: whole, needsSession: false };

  const sitePath = whole ? withoutHost(whole) : link;
  const page = plainPath(sitePath);
  const needsSession = isSessionBasedUrl(page);
  if (page.includes('/webviewreviews')) return { address: below(withPrefix(sitePath)), needsSession };
  if (page.includes('/profile')) {
    const target = flagged(withPrefix(sitePath), `webview=true&isSAD=${Platform.OS === 'ios'}`);
    // A link that names the end of a deletion itself has none to report.
    const isProfile = !page.includes('/SAD/');
    return { address: hybridPage(encodeURIComponent(target)), needsSession, isProfile };
  }
  if (needsSession) {
    const target = withPrefix(sitePath).replaceAll('&', '%26').replaceAll('#', '%23');
    return { address: hybridPage(target), needsSession };
  }
  return { address: whole ?? flagged(below(sitePath), 'webview=true'), needsSession };
}
