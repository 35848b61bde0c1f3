/** Which screen shows a path of the web shop. */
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

/** Every field may be missing: headers and footers open routes by name, without any. */
export interface RouteParams {
  /** The site path or whole address that the route was opened with, query and fragment included. */
  path?: string;
  props?: typeof runtimePageProps & { page?: string };
  did?: string | null;
  sisid?: string | null;
  /** For a product's page: the code of the colour that the shopper chose there, which it comes back in. */
  colour?: string;
  isRenew?: boolean;
  isShouldShowPopUp?: boolean;
  handleWebViewBack?: () => void;
  /** For the order's confirmation: it comes from the payment, and not from a link. */
  isOrdered?: boolean;
  /** The online basket is another one: the order was made in a store, or before the shopper's session expired. */
  isBasketKept?: boolean;
  /** `iS`: the shopper scans and pays by themselves in a store. No link can say so. */
  query?: { iS: 'true' };
}

export type Routes = Record<RouteName, RouteParams | undefined>;
/** What a screen and its header move the stack with. */
export type ScreenNavigation = NativeStackNavigationProp<Routes>;

export const HOME_PATH = '/in/en';

const WHOLE_HOME_ADDRESS =
  /^(https?|kvauralisin|kvtorvoin|kvnesterrain|kvpemmiin):\/\/[^/]+\/in\/en\/?(\?.*)?$/s;

export const isHomePath = (path: string | null) =>
  path === null || path === HOME_PATH || path === `${HOME_PATH}/` || WHOLE_HOME_ADDRESS.test(path);

type Rules = readonly (readonly [route: RouteName, ...fragments: string[]])[];

/** Only a deletion leads to its end. To anyone else that page would say that their account is being deleted. */
const DELETION_END = /^[^?#]*\/SAD\/success/;

/** The first rule with a fragment anywhere in the path decides; paths that no rule knows open in the web view. */
const routeBy = (rules: Rules, path: string): RouteName =>
  rules.find(([, ...fragments]) => fragments.some((fragment) => path.includes(fragment)))?.[0] ??
  (DELETION_END.test(path) ? 'UberHome' : 'WebView');

const START_RULES: Rules = [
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

/** Differs from the start rules on purpose: a product below a category opens as a product, an account page natively. */
const PUSH_RULES: Rules = [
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

/** The route that a start path or a replaced screen gets. */
export const getNavPage = (path: string | null = HOME_PATH): RouteName =>
  isHomePath(path) ? 'UberHome' : routeBy(START_RULES, path as string);

/** The route that a tapped link opens. */
export const getPushedPage = (path: string | null): RouteName =>
  isHomePath(path) ? 'UberHome' : routeBy(PUSH_RULES, path as string);
