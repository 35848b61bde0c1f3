/**
 * Takes the shopper from the basket in a store to the payment. Before that, they can add carry bags, and the app checks
 * their location and the basket.
 */
import { put, type SagaGenerator, select } from 'typed-redux-saga';
import { EXTRA_CARRY_BAG } from '@/config/actionTypes';
import { SOMETHING_WENT_WRONG_TRY_LATER } from '@/config/appConstants';
import { withCartLock } from '@/features/basket/effects/cartChanges';
import { getCartEntriesErrors } from '@/features/basket/state/cartErrors';
import { verifyUserLoggedInStatus } from '@/features/checkout/effects/loginCheck';
import { logFailure } from '@/platform/log';
import { isClientError, toApiFailure } from '@/services/http';
import { getCurrentPageKey } from '@/services/navigation/navigation';
import { requestAsShopper } from '@/services/session/shopper';
import { createRequestWorker, type StartAction, watch } from '@/services/workers';
import { extraCarryBagApi, instoreAddCarryBagToBasketApi } from '../api/cart';
import {
  INSTORE_ADD_CARRY_BAG_TO_BASKET,
  ON_AFTER_SELF_CHECKOUT_BASKET_PAGE_LOAD_SAGA,
  ON_BEFORE_SELF_CHECKOUT_PAGE_LOAD_SAGA,
  VERIFY_INSTORE_CART_DETAILS_BEFORE_PAYMENT_REDIRECT,
} from '../state/actionTypes';
import { updateSelfCheckoutRestrictionsMessagesStatus } from '../state/basket';
import { INSTORE_VERIFY_USER_CART_DETAILS_FAILED } from '../state/messages';
import type { CarryBagSelection } from '../state/requests';
import {
  getInstoreCart,
  getProductQuantity,
  isCartError,
  loadInstoreCart,
  notify,
  runUnlessBusy,
} from './cart';
import { checkStoreStatus, showNotAvailableModal } from './storeCheck';

export const watchExtraCarryBag = watch(
  EXTRA_CARRY_BAG.START,
  'every',
  createRequestWorker(EXTRA_CARRY_BAG, extraCarryBagApi),
);

/** Loads the cart, and returns whether it can be paid. If there is a problem with it, shows a notification. */
function* verifyCartCanBePaid(): SagaGenerator<boolean> {
  const cart = yield* withCartLock(loadInstoreCart);
  const { cartEntriesErrors, checkoutRestrictionsMessages, globalErrorMessage } = getCartEntriesErrors(cart);
  yield* put(updateSelfCheckoutRestrictionsMessagesStatus(checkoutRestrictionsMessages));
  const hasProblem = cartEntriesErrors.length > 0 || !!globalErrorMessage;
  if (hasProblem) {
    const [restriction] = checkoutRestrictionsMessages;
    const message = restriction?.message || globalErrorMessage || INSTORE_VERIFY_USER_CART_DETAILS_FAILED;
    yield* notify('error', message);
    return false;
  }
  return Boolean(cart.totalItems);
}

/** Opens the payment, unless the shopper is signed out, is no longer in the store, or has an invalid cart. */
function* proceedToPayment(): SagaGenerator<void> {
  const basketPage = getCurrentPageKey();
  const isSignedIn = yield* verifyUserLoggedInStatus();
  if (!isSignedIn) return;
  try {
    // If the shopper is far away from all stores, the basket already says so.
    const storeStatus = yield* checkStoreStatus('cart');
    if (storeStatus === 'onlyTills') yield* showNotAvailableModal();
    // The shopper has another cart in this store. Loads it, so that they see it before they pay for it.
    if (storeStatus === 'inOtherStore') yield* put({ type: ON_AFTER_SELF_CHECKOUT_BASKET_PAGE_LOAD_SAGA });
    if (storeStatus !== 'inStore') return;

    const canBePaid = yield* verifyCartCanBePaid();
    // If the shopper has gone to the online basket in the meantime, they may be paying for that one.
    const isStillInBasket = getCurrentPageKey() === basketPage;
    if (canBePaid && isStillInBasket) yield* put({ type: ON_BEFORE_SELF_CHECKOUT_PAGE_LOAD_SAGA });
  } catch (error) {
    logFailure('Before paying in a store:', error);
    yield* notify('error', INSTORE_VERIFY_USER_CART_DETAILS_FAILED);
  }
}

export const watchVerifyInstoreCartDetailsRequest = watch(
  VERIFY_INSTORE_CART_DETAILS_BEFORE_PAYMENT_REDIRECT,
  'every',
  () => runUnlessBusy(proceedToPayment),
);

/**
 * Adds carry bags to the cart. If an earlier attempt has added them but its response was lost, the cart contains them
 * although the page doesn't show them. Then no request is sent.
 */
function* addCarryBags(bags: CarryBagSelection): SagaGenerator<{ success?: boolean }> {
  const shownCart = yield* select(getInstoreCart);
  function* loadCartAndCheckBags() {
    yield* loadInstoreCart();
    const currentCart = yield* select(getInstoreCart);
    return bags.items.every(({ itemID, quantity }) => {
      const expectedQuantity = getProductQuantity(shownCart, itemID) + quantity;
      return getProductQuantity(currentCart, itemID) >= expectedQuantity;
    });
  }
  const wereAddedBefore = yield* loadCartAndCheckBags();
  if (wereAddedBefore) return { success: true };
  try {
    return yield* requestAsShopper(instoreAddCarryBagToBasketApi, bags, isCartError);
  } catch (error) {
    if (isClientError(error)) throw error;
    const wereAddedNow = yield* loadCartAndCheckBags();
    if (!wereAddedNow) throw error;
    return { success: true };
  }
}

export const watchInstoreAddCarryBagToBasket = watch(
  INSTORE_ADD_CARRY_BAG_TO_BASKET.START,
  'every',
  ({ payload: bags }: StartAction<CarryBagSelection>) =>
    runUnlessBusy(function* addBags() {
      try {
        const payload = yield* withCartLock(() => addCarryBags(bags));
        yield* put({ type: INSTORE_ADD_CARRY_BAG_TO_BASKET.FULFILLED, payload });
        if (payload.success) yield* proceedToPayment();
      } catch (error) {
        logFailure('Adding carry bags:', error);
        yield* put({ type: INSTORE_ADD_CARRY_BAG_TO_BASKET.REJECTED, payload: toApiFailure(error) });
        yield* notify('error', SOMETHING_WENT_WRONG_TRY_LATER);
      }
    }),
);
