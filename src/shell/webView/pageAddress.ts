/** Which address the web view loads for a path, and whether it is told who the shopper is. */
import { Platform } from 'react-native';
import { getApiBaseUrl } from '@/config/apiConfig';
import { BUILD_CONCEPT, runtimePageProps } from '@/config/build';
import { isSessionBasedUrl } from '@/services/encoding';
import { exclueOtherDomains, formEncodedUrl, sitePathOf } from '@/services/navigation/links';

const base = getApiBaseUrl(BUILD_CONCEPT);
const { prefixUrl } = runtimePageProps;

const withPrefix = (path: string) =>
  path.startsWith(`${prefixUrl}/`) ? path : formEncodedUrl(path, prefixUrl);
const below = (path: string) => base + path.replace(/^\/+/, '');
const flagged = (path: string, flags: string) => `${path}${path.includes('?') ? '&' : '?'}${flags}`;

/** The page that signs the shopper in on the web and then leads on. */
const hybridPage = (redirectUrl: string) =>
  `${base}in/en/hybridwebview?webview=true&redirectUrl=${redirectUrl}`;

export function pageAddress(path: string): { address: string; needsSession: boolean } {
  // Only our own pages may learn of the session: a foreign link could name an account page in its query.
  const ours = path.startsWith('/') || exclueOtherDomains(path);
  if (!ours && /https|\.in|\.com/.test(path)) return { address: path, needsSession: false };

  const sitePath = sitePathOf(path);
  const needsSession = isSessionBasedUrl(sitePath);
  if (sitePath.includes('/webviewreviews')) return { address: below(withPrefix(sitePath)), needsSession };
  if (sitePath.includes('/profile')) {
    const target = flagged(withPrefix(sitePath), `webview=true&isSAD=${Platform.OS === 'ios'}`);
    return { address: hybridPage(encodeURIComponent(target)), needsSession };
  }
  if (needsSession) {
    const target = withPrefix(sitePath).replaceAll('&', '%26').replaceAll('#', '%23');
    return { address: hybridPage(target), needsSession };
  }
  // A link in the app's own scheme names a page that browsers know by the usual one.
  if (ours && !path.startsWith('/')) return { address: path.replace(/^kv\w+:/, 'https:'), needsSession };
  return { address: flagged(below(sitePath), 'webview=true'), needsSession };
}
