import { HOME_PATH, type RouteParams } from '@/services/navigation/routes';

/** Headers and footers open these by name alone. */
const PATHS: Readonly<Record<string, string>> = {
  Cart: '/cart',
  Category: '/categories',
  Favourites: '/my-account/wishlist',
  Menu: '/my-account',
  Membership: '/enroll/membership',
  NotificationCentre: '/notificationCentre',
  NotificationPermission: '/notificationPermission',
  QuickCheckout: '/newCheckout',
  Scan: '/scan/barcode',
};

/** Where the web shop has what the route shows. */
export const pathOfRoute = (route?: { name: string; params?: object }) =>
  (route?.params as RouteParams | undefined)?.path ?? HOME_PATH + (PATHS[route?.name ?? ''] ?? '');
