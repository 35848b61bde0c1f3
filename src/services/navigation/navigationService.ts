/**
 * Opens the basket or the home page, and logs this to the console. Can be called from any code, not only components.
 */
import { StackActions } from '@react-navigation/native';
import { CHECKOUT_BASKET_PAGE_URL } from '@/config/appConstants';
import { logFailure, logInfo } from '@/platform/log';
import { createResetAction, createRouteProps, navigate, navigationRef } from './navigation';
import { HOME_PATH, type RouteParams } from './routes';

const LOG_PREFIX = '[NavigationService]';

const createCartRouteParams = (): RouteParams => ({
  path: CHECKOUT_BASKET_PAGE_URL,
  props: createRouteProps(),
});
const createHomeRouteParams = (): RouteParams => ({ path: HOME_PATH, props: createRouteProps() });

/** Logs the open pages from bottom to top, with an arrow at the current one. */
function logNavigationStack() {
  const stack = navigationRef.isReady() ? navigationRef.getRootState() : undefined;
  if (!stack) return;
  logInfo(`${LOG_PREFIX} Current navigation stack:`);
  stack.routes.forEach(({ name, params }, index) => {
    const { path = 'no path' }: RouteParams = params ?? {};
    logInfo(`${index === stack.index ? ' -> ' : '    '}${index}: ${name} (${path})`);
  });
  logInfo(`${LOG_PREFIX} Stack depth: ${stack.routes.length}, Current index: ${stack.index}`);
}

/** Runs a navigation if the app has started. Logs errors instead of throwing them. */
function navigateSafely(description: string, runNavigation: () => void) {
  logInfo(`${LOG_PREFIX} ${description}`);
  try {
    if (navigationRef.isReady()) runNavigation();
  } catch (error) {
    logFailure(`${LOG_PREFIX} Failed to move:`, error);
  }
}

/** Runs a navigation, and logs the open pages before and after it. */
const navigateAndLogStack = (description: string, runNavigation: () => void) =>
  navigateSafely(description, () => {
    logNavigationStack();
    runNavigation();
    setTimeout(logNavigationStack, 100);
  });

const replaceCurrentWithCart = () =>
  navigateSafely('Replace current screen with Cart', () =>
    navigationRef.dispatch(StackActions.replace('Cart', createCartRouteParams())),
  );

export const NavigationService = {
  logNavigationStack,
  replaceCurrentWithCart,

  navigateToCart: () => navigateSafely('Navigate to Cart (normal)', () => navigate(CHECKOUT_BASKET_PAGE_URL)),

  /** Goes back to the open basket by closing all pages above it. If no basket is open, opens one. */
  returnToCart: () =>
    navigateAndLogStack('Return to Cart (preserving navigation history)', () => {
      const names = navigationRef.getRootState()?.routes.map(({ name }) => name) ?? [];
      const pagesAboveCart = names.reverse().indexOf('Cart');
      if (pagesAboveCart < 0) navigationRef.dispatch(StackActions.push('Cart', createCartRouteParams()));
      if (pagesAboveCart > 0) navigationRef.dispatch(StackActions.pop(pagesAboveCart));
    }),

  /** Closes all pages and opens a new basket. */
  navigateToCartAfterError: () =>
    navigateAndLogStack('Navigate to Cart after checkout error (clean slate for error recovery)', () =>
      navigationRef.dispatch(createResetAction('Cart', createCartRouteParams())),
    ),

  navigateToHome: () =>
    navigateAndLogStack('Navigate to Home (app reset)', () =>
      navigationRef.dispatch(createResetAction('UberHome', createHomeRouteParams())),
    ),

  /** Goes back to the previous page. If there is none, replaces the current page with the basket. */
  goBackToPreviousCart: () =>
    navigateSafely('Go back to previous Cart', () => {
      if (navigationRef.canGoBack()) navigationRef.goBack();
      else replaceCurrentWithCart();
    }),

  getCurrentRouteName: () => (navigationRef.isReady() && navigationRef.getCurrentRoute()?.name) || 'Unknown',

  canGoBack: () => navigationRef.isReady() && navigationRef.canGoBack(),
};
