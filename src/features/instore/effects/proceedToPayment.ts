/**
 * Takes the shopper from the basket in a store to the payment. Before that, they can add carry bags, and the app checks
 * their location and the basket.
 */
import { put, type SagaGenerator, select } from 'typed-redux-saga';
import { EXTRA_CARRY_BAG } from '@/config/actionTypes';
import { SOMETHING_WENT_WRONG_TRY_LATER } from '@/config/appConstants';
import { withCartLock } from '@/features/basket/effects/cartChanges';
import { getCartErrors } from '@/features/basket/state/cartErrors';
import { checkLoginOrSignOut } from '@/features/checkout/effects/loginCheck';
import { logFailure } from '@/platform/log';
import { isClientError, toApiFailure } from '@/services/http';
import { getCurrentPageKey } from '@/services/navigation/navigation';
import { requestAsShopper } from '@/services/session/shopper';
import { createRequestWorker, type StartAction, watch } from '@/services/workers';
import { fetchCarryBags, instoreAddCarryBagToBasketApi } from '../api/cart';
import {
  INSTORE_ADD_CARRY_BAG_TO_BASKET,
  ON_BEFORE_SELF_CHECKOUT_PAGE_LOAD_SAGA,
  VERIFY_INSTORE_CART_DETAILS_BEFORE_PAYMENT_REDIRECT,
} from '../state/actionTypes';
import { setCheckoutRestrictions } from '../state/basket';
import { INSTORE_VERIFY_USER_CART_DETAILS_FAILED } from '../state/messages';
import type { CarryBagSelection } from '../state/requests';
import {
  getInstoreCart,
  getProductQuantity,
  isCartError,
  loadInstoreCart,
  runUnlessBasketBusy,
  showBasketNotification,
  startReloadingBasket,
} from './cart';
import { checkShopperLocation, showNoSelfCheckoutModal } from './storeCheck';

export const watchExtraCarryBag = watch(
  EXTRA_CARRY_BAG.START,
  'every',
  createRequestWorker(EXTRA_CARRY_BAG, fetchCarryBags),
);

/** Loads the cart, and returns whether it can be paid. If there is a problem with it, shows a notification. */
function* loadCartAndCheckIfPayable(): SagaGenerator<boolean> {
  const cart = yield* withCartLock(loadInstoreCart);
  const { cartEntriesErrors, checkoutRestrictionsMessages, globalErrorMessage } = getCartErrors(cart);
  yield* put(setCheckoutRestrictions(checkoutRestrictionsMessages));
  const hasProblem = cartEntriesErrors.length > 0 || !!globalErrorMessage;
  if (hasProblem) {
    const [restriction] = checkoutRestrictionsMessages;
    const message = restriction?.message || globalErrorMessage || INSTORE_VERIFY_USER_CART_DETAILS_FAILED;
    yield* showBasketNotification('error', message);
    return false;
  }
  // An empty cart can't be paid either. This needs no notification, because the basket now looks empty.
  const isEmpty = !cart.totalItems;
  return !isEmpty;
}

const openPaymentPage = () => put({ type: ON_BEFORE_SELF_CHECKOUT_PAGE_LOAD_SAGA });

/** Opens the payment, unless the shopper is signed out, is no longer in the store, or has an invalid cart. */
function* proceedToPayment(): SagaGenerator<void> {
  const basketPageKey = getCurrentPageKey();
  const isSignedIn = yield* checkLoginOrSignOut();
  if (!isSignedIn) return;
  try {
    // If the shopper is far away from all stores, the basket already says so.
    const shopperLocation = yield* checkShopperLocation('cart');
    if (shopperLocation === 'noSelfCheckout') yield* showNoSelfCheckoutModal();
    // Each store has its own cart for the shopper. Load the cart of this store, so that they see it before they pay.
    if (shopperLocation === 'inOtherStore') yield* startReloadingBasket();
    if (shopperLocation !== 'inStore') return;

    const isPayable = yield* loadCartAndCheckIfPayable();
    // If the shopper has switched to the online basket in the meantime, don't open the payment for the store's basket.
    const isStillInBasket = getCurrentPageKey() === basketPageKey;
    if (isPayable && isStillInBasket) yield* openPaymentPage();
  } catch (error) {
    logFailure('Before paying in a store:', error);
    yield* showBasketNotification('error', INSTORE_VERIFY_USER_CART_DETAILS_FAILED);
  }
}

export const watchProceedToInstorePayment = watch(
  VERIFY_INSTORE_CART_DETAILS_BEFORE_PAYMENT_REDIRECT,
  'every',
  () => runUnlessBasketBusy(proceedToPayment),
);

/**
 * Adds carry bags to the cart, with one retry if the backend reports a problem with the cart. If the response to an
 * earlier attempt was lost, the bags may already be in the cart although the page doesn't show them. Then they aren't
 * added again.
 */
function* addCarryBags(bags: CarryBagSelection): SagaGenerator<{ success?: boolean }> {
  const cartBeforeAdding = yield* select(getInstoreCart);
  function* checkIfBagsWereAdded() {
    yield* loadInstoreCart();
    const currentCart = yield* select(getInstoreCart);
    return bags.items.every(({ itemID, quantity }) => {
      const expectedQuantity = getProductQuantity(cartBeforeAdding, itemID) + quantity;
      return getProductQuantity(currentCart, itemID) >= expectedQuantity;
    });
  }
  const wereAddedByEarlierAttempt = yield* checkIfBagsWereAdded();
  if (wereAddedByEarlierAttempt) return { success: true };
  try {
    return yield* requestAsShopper(instoreAddCarryBagToBasketApi, bags, isCartError);
  } catch (error) {
    if (isClientError(error)) throw error;
    const wereAddedNow = yield* checkIfBagsWereAdded();
    if (!wereAddedNow) throw error;
    return { success: true };
  }
}

export const watchInstoreAddCarryBagToBasket = watch(
  INSTORE_ADD_CARRY_BAG_TO_BASKET.START,
  'every',
  ({ payload: bags }: StartAction<CarryBagSelection>) =>
    runUnlessBasketBusy(function* addBags() {
      try {
        const payload = yield* withCartLock(() => addCarryBags(bags));
        yield* put({ type: INSTORE_ADD_CARRY_BAG_TO_BASKET.FULFILLED, payload });
        if (payload.success) yield* proceedToPayment();
      } catch (error) {
        logFailure('Adding carry bags:', error);
        yield* put({ type: INSTORE_ADD_CARRY_BAG_TO_BASKET.REJECTED, payload: toApiFailure(error) });
        yield* showBasketNotification('error', SOMETHING_WENT_WRONG_TRY_LATER);
      }
    }),
);

/** Names under which the web shop uses this code. */
export { watchProceedToInstorePayment as watchVerifyInstoreCartDetailsRequest };
