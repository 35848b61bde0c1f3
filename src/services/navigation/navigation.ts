/** Opens and closes screens from any code, not only from components, and handles the Back button. */
import {
  CommonActions,
  createNavigationContainerRef,
  type NavigationAction,
  StackActions,
} from '@react-navigation/native';
import { runtimePageProps } from '@/config/build';
import { leaveApp } from '@/platform/back';
import { getDepartmentId, getSisId, NO_LINK } from './links';
import {
  getNavPage,
  getRouteForLink,
  HOME_PATH,
  type RouteName,
  type RouteParams,
  type Routes,
} from './routes';

/** Not ready until the app has started. Until then, the functions in this file do nothing. */
export const navigationRef = createNavigationContainerRef<Routes>();

/** Returns the key of the page on top. Its name wouldn't identify it, because a product page can open another one. */
export const getCurrentPageKey = () =>
  navigationRef.isReady() ? navigationRef.getCurrentRoute()?.key : undefined;

/** Returns how many pages are open, including those below the current one. */
export const countOpenPages = () =>
  (navigationRef.isReady() && navigationRef.getRootState()?.routes.length) || 0;

export const createRouteProps = (page?: string) => ({ ...runtimePageProps, ...(page && { page }) });

export const createResetAction = (name: RouteName, params: RouteParams) =>
  CommonActions.reset({ index: 0, routes: [{ name, params }] });

const dispatch = (action: NavigationAction) => navigationRef.dispatch(action);

/** Routes that get the extra parameters of `navigate`. The others only get their path. */
const ROUTES_WITH_EXTRA_PARAMS: readonly RouteName[] = ['Membership', 'QuickCheckout', 'ThankYou'];

const DOUBLE_TAP_MS = 500;
let lastPushTime = 0;

/** Opens the page for a path of the shop, on top of the current page. */
export function navigate(path: string | null = HOME_PATH, extraParams: RouteParams = {}) {
  if (!navigationRef.isReady() || path === NO_LINK) return;
  const route = getRouteForLink(path);
  const currentRoute = navigationRef.getCurrentRoute();
  if (route === 'UberHome' && currentRoute?.name === route) return;
  // If the shopper taps twice quickly, the second tap can reach the page below, which would open the same page again.
  const isDoubleTap = currentRoute?.params?.path === path && Date.now() - lastPushTime < DOUBLE_TAP_MS;
  if (isDoubleTap) return;
  lastPushTime = Date.now();
  const params: RouteParams = {
    path: path ?? undefined,
    props: createRouteProps(route === 'Scan' ? 'Missingsize' : ''),
  };
  if (route === 'Department') params.did = getDepartmentId(path as string);
  if (route === 'ShopInShop') params.sisid = getSisId(path as string);
  const hasExtraParams = ROUTES_WITH_EXTRA_PARAMS.includes(route);
  dispatch(StackActions.push(route, { ...params, ...(hasExtraParams && extraParams) }));
}

/** Opens the page for a path of the shop in place of the current page. If that fails, it replaces all open pages. */
export function replace(path: string | null = HOME_PATH, extraParams: RouteParams = {}) {
  const route = getNavPage(path);
  if (!navigationRef.isReady()) return;
  const params: RouteParams = { path: path ?? undefined, props: createRouteProps(), ...extraParams };
  try {
    dispatch(StackActions.replace(route, params));
  } catch {
    dispatch(createResetAction(route, params));
  }
}

/** Closes all pages and opens the home page. */
export function resetApp() {
  if (navigationRef.isReady()) dispatch(createResetAction('UberHome', { path: HOME_PATH }));
}

/**
 * Removes the web shop's pages after a sign-out, so that the next shopper can't go back to the previous shopper's data.
 */
export function removeWebPages() {
  const state = navigationRef.isReady() ? navigationRef.getRootState() : undefined;
  if (!state) return;
  const routes = state.routes.filter(({ name }) => name !== 'WebView');
  const hasWebPages = routes.length < state.routes.length;
  if (!hasWebPages) return;
  if (routes.length === 0) resetApp();
  else dispatch(CommonActions.reset({ ...state, index: routes.length - 1, routes }));
}

/**
 * Handles the Back button. Returns true if nothing else needs to be done. After false, the platform closes the page or
 * the app.
 *
 * On the home page, the Back button always closes the app, even if there are pages below. On a page that was opened by
 * a link and has no page below, it opens the home page first.
 */
export function handleCanGoBack(): boolean | undefined {
  if (!navigationRef.isReady()) return undefined;
  const routeName = navigationRef.getCurrentRoute()?.name;
  const isHome = routeName === 'UberHome';
  if (navigationRef.canGoBack()) {
    if (isHome) leaveApp();
    return isHome;
  }
  if (!routeName || isHome) return false;
  resetApp();
  return true;
}
