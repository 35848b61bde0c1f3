/** Moves the stack to the basket or the home screen for code outside the screens, and tells the console about it. */
import { StackActions } from '@react-navigation/native';
import { CHECKOUT_BASKET_PAGE_URL } from '@/config/appConstants';
import { logFailure, logInfo } from '@/platform/log';
import { navigate, navigationRef, pageProps, resetTo } from './navigation';
import { HOME_PATH, type RouteParams } from './routes';

const TAG = '[NavigationService]';

const cart = (): RouteParams => ({ path: CHECKOUT_BASKET_PAGE_URL, props: pageProps() });
const home = (): RouteParams => ({ path: HOME_PATH, props: pageProps() });

function logNavigationStack() {
  const stack = navigationRef.isReady() ? navigationRef.getRootState() : undefined;
  if (!stack) return;
  logInfo(`${TAG} Current navigation stack:`);
  stack.routes.forEach(({ name, params }, index) => {
    const { path = 'no path' }: RouteParams = params ?? {};
    logInfo(`${index === stack.index ? ' -> ' : '    '}${index}: ${name} (${path})`);
  });
  logInfo(`${TAG} Stack depth: ${stack.routes.length}, Current index: ${stack.index}`);
}

/** Does nothing before there is a navigator, and never fails its caller. */
function move(intent: string, go: () => void) {
  logInfo(`${TAG} ${intent}`);
  try {
    if (navigationRef.isReady()) go();
  } catch (error) {
    logFailure(`${TAG} Failed to move:`, error);
  }
}

/** For moves that take screens away: shows the stack before, and again once the navigator has settled. */
const rebuild = (intent: string, go: () => void) =>
  move(intent, () => {
    logNavigationStack();
    go();
    setTimeout(logNavigationStack, 100);
  });

const replaceCurrentWithCart = () =>
  move('Replace current screen with Cart', () =>
    navigationRef.dispatch(StackActions.replace('Cart', cart())),
  );

export const NavigationService = {
  logNavigationStack,
  replaceCurrentWithCart,

  navigateToCart: () => move('Navigate to Cart (normal)', () => navigate(CHECKOUT_BASKET_PAGE_URL)),

  /** To the uppermost basket, as the shopper left it; everything above it goes. */
  returnToCart: () =>
    rebuild('Return to Cart (preserving navigation history)', () => {
      const names = navigationRef.getRootState()?.routes.map(({ name }) => name) ?? [];
      const above = names.reverse().indexOf('Cart');
      if (above < 0) navigationRef.dispatch(StackActions.push('Cart', cart()));
      if (above > 0) navigationRef.dispatch(StackActions.pop(above));
    }),

  navigateToCartAfterError: () =>
    rebuild('Navigate to Cart after checkout error (clean slate for error recovery)', () =>
      navigationRef.dispatch(resetTo('Cart', cart())),
    ),

  navigateToHome: () =>
    rebuild('Navigate to Home (app reset)', () => navigationRef.dispatch(resetTo('UberHome', home()))),

  /** To whatever lies below; a screen that stands alone becomes the basket. */
  goBackToPreviousCart: () =>
    move('Go back to previous Cart', () => {
      if (navigationRef.canGoBack()) navigationRef.goBack();
      else replaceCurrentWithCart();
    }),

  getCurrentRouteName: () => (navigationRef.isReady() && navigationRef.getCurrentRoute()?.name) || 'Unknown',

  canGoBack: () => navigationRef.isReady() && navigationRef.canGoBack(),
};
