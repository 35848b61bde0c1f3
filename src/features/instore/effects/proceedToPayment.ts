/** From the basket in a store to the payment: the bags that the store sells, and a last look at place and basket. */
import { put, type SagaGenerator, select } from 'typed-redux-saga';
import { EXTRA_CARRY_BAG } from '@/config/actionTypes';
import { SOMETHING_WENT_WRONG_TRY_LATER } from '@/config/appConstants';
import { withCartLock } from '@/features/basket/effects/cartChanges';
import { getCartEntriesErrors } from '@/features/basket/state/cartErrors';
import { verifyUserLoggedInStatus } from '@/features/checkout/effects/loginCheck';
import { logFailure } from '@/platform/log';
import { isClientError, toApiFailure } from '@/services/http';
import { shownPage } from '@/services/navigation/navigation';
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

/** Whether the basket can be paid; the shopper is told what is against it. */
function* verifyCartCanBePaid(): SagaGenerator<boolean> {
  const answer = yield* withCartLock(loadInstoreCart);
  const { cartEntriesErrors, checkoutRestrictionsMessages, globalErrorMessage } =
    getCartEntriesErrors(answer);
  yield* put(updateSelfCheckoutRestrictionsMessagesStatus(checkoutRestrictionsMessages));
  if (cartEntriesErrors.length || globalErrorMessage) {
    const [first] = checkoutRestrictionsMessages;
    yield* notify('error', first?.message || globalErrorMessage || INSTORE_VERIFY_USER_CART_DETAILS_FAILED);
    return false;
  }
  return Boolean(answer.totalItems);
}

function* proceedToPayment(): SagaGenerator<void> {
  const askedFrom = shownPage();
  if (!(yield* verifyUserLoggedInStatus())) return;
  try {
    const standing = yield* checkStoreStatus('cart');
    // The page says itself that the store is far away.
    if (standing === 'refused') yield* showNotAvailableModal();
    // Nobody pays for a basket that they haven't seen.
    if (standing === 'elsewhere') yield* put({ type: ON_AFTER_SELF_CHECKOUT_BASKET_PAGE_LOAD_SAGA });
    if (standing !== 'here' || !(yield* verifyCartCanBePaid())) return;
    // Whoever has gone to the online basket meanwhile may be paying for that one.
    if (shownPage() !== askedFrom) return;
    yield* put({ type: ON_BEFORE_SELF_CHECKOUT_PAGE_LOAD_SAGA });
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

/** Those that an earlier try has put in, though its answer got lost, are not on the page yet. */
function* addCarryBags(bags: CarryBagSelection): SagaGenerator<{ success?: boolean }> {
  const shown = yield* select(getInstoreCart);
  function* areIn() {
    yield* loadInstoreCart();
    const held = yield* select(getInstoreCart);
    return bags.items.every(
      ({ itemID, quantity }) =>
        getProductQuantity(held, itemID) >= getProductQuantity(shown, itemID) + quantity,
    );
  }
  if (yield* areIn()) return { success: true };
  try {
    return yield* requestAsShopper(instoreAddCarryBagToBasketApi, bags, isCartError);
  } catch (error) {
    if (isClientError(error) || !(yield* areIn())) throw error;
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
