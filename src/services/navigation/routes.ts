/** Finds the screen that shows a path of the web shop. */
import type { NativeStackNavigationProp } from '@react-navigation/native-stack';
import type { runtimePageProps } from '@/config/build';

export type RouteName =
  | 'UberHome'
  | 'Department'
  | 'ShopInShop'
  | 'Listing'
  | 'Product'
  | 'Cart'
  | 'Search'
  | 'Menu'
  | 'Favourites'
  | 'Category'
  | 'QuickCheckout'
  | 'ThankYou'
  | 'Membership'
  | 'WebView'
  | 'NotificationCentre'
  | 'NotificationPermission'
  | 'NetworkLogs'
  | 'Scan';

/** Parameters of a route. All are optional, because headers and footers open routes without any. */
export interface RouteParams {
  /** The path or URL that opened the route, with its query and fragment. */
  path?: string;
  props?: typeof runtimePageProps & { page?: string };
  did?: string | null;
  sisid?: string | null;
  /** Code of the colour that the shopper has chosen on a product page. Coming back to the page shows it again. */
  colour?: string;
  isRenew?: boolean;
  isShouldShowPopUp?: boolean;
  handleWebViewBack?: () => void;
  /** The shopper has just paid for the order, so this confirmation wasn't opened by a link. */
  isOrdered?: boolean;
  /** Keep the online basket, because the order came from another one: in a store, or before the session expired. */
  isBasketKept?: boolean;
  /** Set while the shopper scans and pays for products in a store (`iS`). A link can't set it. */
  query?: { iS: 'true' };
}

export type Routes = Record<RouteName, RouteParams | undefined>;
/** The `navigation` property that each screen and its header get. */
export type ScreenNavigation = NativeStackNavigationProp<Routes>;

export const HOME_PATH = '/in/en';

const HOME_URL_PATTERN =
  /^(https?|kvauralisin|kvtorvoin|kvnesterrain|kvpemmiin):\/\/[^/]+\/in\/en\/?(\?.*)?$/s;

export const isHomePath = (path: string | null) =>
  path === null || path === HOME_PATH || path === `${HOME_PATH}/` || HOME_URL_PATTERN.test(path);

/** Rules that find the route for a path. Each rule has a route, and the parts of a path that lead to it. */
type RouteRules = readonly (readonly [route: RouteName, ...fragments: string[]])[];

/**
 * The page that confirms the deletion of an account. Only the deletion itself should lead there, so a link to this page
 * opens the home page. Otherwise, shoppers would read that their account is deleted.
 */
const ACCOUNT_DELETED_PATTERN = /^[^?#]*\/SAD\/success/;

/** Returns the route of the first rule that matches any part of the path. Other paths open in the web view. */
function findRoute(rules: RouteRules, path: string): RouteName {
  const rule = rules.find(([, ...fragments]) => fragments.some((fragment) => path.includes(fragment)));
  if (rule) return rule[0];
  return ACCOUNT_DELETED_PATTERN.test(path) ? 'UberHome' : 'WebView';
}

/** Rules for a path that the app starts with, or that replaces the current page. */
const START_RULES: RouteRules = [
  ['Department', '/department/'],
  ['ShopInShop', '/sis/'],
  ['Listing', '/c/', '/search', '/s/'],
  ['Product', '/p/'],
  ['Cart', '/cart'],
  ['QuickCheckout', '/newCheckout'],
  ['ThankYou', '/orderConfirmation'],
  ['Scan', '/scan/barcode'],
  ['NotificationCentre', '/notificationCentre'],
  ['NotificationPermission', '/notificationPermission'],
  ['Membership', '/enroll/membership'],
  ['Category', '/categories'],
];

/**
 * Rules for a path that opens on top of the current page. They differ from the rules above: a product below a category
 * opens as a product, and the favourites don't open in the web view.
 */
const PUSH_RULES: RouteRules = [
  ['Department', '/department/'],
  ['ShopInShop', '/sis/'],
  ['Product', '/p/'],
  ['Listing', '/c/', '/search', '/s/'],
  ['Cart', '/cart'],
  ['QuickCheckout', '/newCheckout'],
  ['ThankYou', '/orderConfirmation/'],
  ['NotificationCentre', '/notificationCentre'],
  ['NotificationPermission', '/notificationPermission'],
  ['Scan', '/scan/barcode', '/missingsizes'],
  ['Menu', '/menu'],
  ['Membership', '/enroll/membership'],
  ['Favourites', '/wishlist'],
];

/** Returns the route for a path that the app starts with, or that replaces the current page. */
export const getNavPage = (path: string | null = HOME_PATH): RouteName =>
  isHomePath(path) ? 'UberHome' : findRoute(START_RULES, path as string);

/** Returns the route for a path that opens on top of the current page, such as a tapped link. */
export const getRouteForLink = (path: string | null): RouteName =>
  isHomePath(path) ? 'UberHome' : findRoute(PUSH_RULES, path as string);
