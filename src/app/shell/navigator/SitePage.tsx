/** The web shop's own page, for a route whose screen the app does not have yet. */
import { useRoute } from '@react-navigation/native';
import { getApiBaseUrl } from '@/config/apiConfig';
import { BUILD_CONCEPT } from '@/config/build';
import { WebView } from '@/platform/webView';
import { HOME_PATH, type RouteParams } from '../../navigation/routes';

/** Headers and footers open some routes by name alone. */
const PATHS: Readonly<Record<string, string>> = {
  Cart: '/cart',
  Category: '/categories',
  Favourites: '/my-account/wishlist',
  Menu: '/my-account',
  Membership: '/enroll/membership',
  NotificationCentre: '/notificationCentre',
  Search: '/search',
};

export default function SitePage() {
  const { name, params } = useRoute();
  const { path = HOME_PATH + (PATHS[name] ?? '') } = (params ?? {}) as RouteParams;
  const address = path.startsWith('/') ? getApiBaseUrl(BUILD_CONCEPT) + path.slice(1) : path;
  return <WebView address={address} />;
}
