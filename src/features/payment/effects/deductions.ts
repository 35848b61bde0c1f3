/**
 * Applies and removes deductions: credit, reward points and gift cards that pay for a part of the order. The backend
 * deducts them from the cart's total, and the page shows the new total.
 */
import { put, type SagaGenerator, select } from 'typed-redux-saga';
import { SOMETHING_WENT_WRONG_TRY_LATER } from '@/config/appConstants';
import { cartDetailsApi } from '@/features/basket/api/cart';
import type { CartResponse } from '@/features/basket/state/cartResponse';
import {
  AlreadyShownError,
  showErrorAndThrow,
  watchInCheckout,
  withErrorDialog,
} from '@/features/checkout/effects/checkoutErrors';
import { requestWithTimeout } from '@/features/checkout/effects/checkoutRequests';
import { requireLogin } from '@/features/checkout/effects/loginCheck';
import { getCheckoutCart, getCheckoutCartId } from '@/features/checkout/state/cart';
import { fetchUnpaidCartApi } from '@/features/instore/api/payment';
import { CTA_COMPONENT, type ErrorDialogButton } from '@/services/alerts/alertManager';
import { getApiErrorDetails } from '@/services/alerts/apiErrorMessages';
import { QUICK_CHECKOUT_ERRORS } from '@/services/alerts/errorCodes';
import { getBackendError, isClientError, toApiFailure } from '@/services/http';
import { toList } from '@/services/records';
import { CheckoutEventType, getPaymentEventData } from '@/services/reports/checkoutEventData';
import { reportCheckoutEvent } from '@/services/reports/shoppingEvents';
import type { Shopper } from '@/services/session/shopper';
import { withLoadingOverlay } from '@/services/withCleanup';
import { applyGiftCardApi, removeGiftCardApi, sendCreditUse, sendPointsRedemption } from '../api/deductions';
import {
  APPLY_GIFT_CARD,
  WATCH_REMOVE_GIFT_CARD_REQUEST,
  WATCH_UPDATE_KVZ_POINTS_REQUEST,
  WATCH_UPDATE_MY_CREDITS_REQUEST,
} from '../state/actionTypes';
import type { CreditRequest, DeductionRequest } from '../state/deductions';
import {
  applyGiftCardFailure,
  applyGiftCardSuccess,
  type GiftCardRemovalRequest,
  type GiftCardRequest,
} from '../state/giftCards';
import { setMustClearPointsForm } from '../state/paymentDetails';
import type { PointsRequest } from '../state/points';
import { refreshBankOffer } from './cardOffers';
import { refreshPaymentMethod } from './changePaymentMethod';
import { storeCartResponse } from './storeCartResponse';

const { MY_CREDITS_SAGA, KVZ_SAGA, REMOVE_GIFTCARD_SAGA, APPLY_GIFTCARD_SAGA } =
  QUICK_CHECKOUT_ERRORS.PAYMENT;

/** Describes a request that applies or removes a deduction, and the errors to show if it fails. */
interface DeductionChange<Query extends DeductionRequest> {
  /** Sends the request, and returns the changed cart. */
  sendRequest: (query: Query, shopper: Shopper) => Promise<CartResponse>;
  /** Checks whether a cart already contains the change. Only called after a lost response or a server error. */
  isApplied: (cart: CartResponse, query: Query) => boolean;
  /** Error code to show if the request fails. */
  requestErrorCode: string;
  /** Error code to show if the response contains no cart. */
  missingCartErrorCode: string;
  /** Text to show if the backend gives no reason for the failure. */
  message: string;
}

const storeChangedCart = (cart: CartResponse, errorCode: string) =>
  storeCartResponse(cart, errorCode, {
    message: SOMETHING_WENT_WRONG_TRY_LATER,
    ctaComponent: CTA_COMPONENT.GO_TO_HOME,
  });

/**
 * Fetches the cart to find out whether the backend has changed it in spite of an error. If that fails as well, shows an
 * error dialog and throws. The dialog leads back to the basket, because the total on the page may be wrong.
 */
function* fetchCartAfterError<Query extends DeductionRequest>(
  change: DeductionChange<Query>,
  { isStoreOrder }: Query,
): SagaGenerator<CartResponse> {
  const cartId = yield* select(getCheckoutCartId);
  const cartApi = isStoreOrder ? fetchUnpaidCartApi : cartDetailsApi;
  const fetchCart = () => requestWithTimeout(cartApi, { cartId });
  return yield* withErrorDialog(change.requestErrorCode, fetchCart, { message: change.message });
}

/** Requests a change of the deductions, and returns the changed cart. Throws if the backend hasn't changed the cart. */
export function* requestDeductionChange<Query extends DeductionRequest>(
  change: DeductionChange<Query>,
  query: Query,
): SagaGenerator<CartResponse> {
  yield* requireLogin();
  try {
    return yield* requestWithTimeout(change.sendRequest, query);
  } catch (error) {
    const isRefused = isClientError(error);
    if (isRefused) throw error;
    // After a lost response or a server error, the backend may have changed the cart all the same.
    const cart = yield* fetchCartAfterError(change, query);
    if (change.isApplied(cart, query)) return cart;
    yield* storeChangedCart(cart, change.missingCartErrorCode);
    throw error;
  }
}

/** Applies or removes a deduction, and stores the new cart. If that fails, shows an error dialog and throws. */
function* changeDeduction<Query extends DeductionRequest>(
  change: DeductionChange<Query>,
  query: Query,
  ctaComponent: ErrorDialogButton = CTA_COMPONENT.OK,
): SagaGenerator<void> {
  try {
    const cart = yield* requestDeductionChange(change, query);
    yield* storeChangedCart(cart, change.missingCartErrorCode);
  } catch (error) {
    if (error instanceof AlreadyShownError) throw error;
    const { message } = getBackendError(toApiFailure(error));
    showErrorAndThrow(change.requestErrorCode, { message: message ?? change.message, ctaComponent });
  }
}

const getGiftCards = ({ appliedGiftCards }: CartResponse) => toList(appliedGiftCards?.giftCards);

const creditChange: DeductionChange<CreditRequest> = {
  sendRequest: sendCreditUse,
  isApplied: ({ totalWalletRedeemAmount }, { walletSelected }) =>
    !!totalWalletRedeemAmount?.value === walletSelected,
  requestErrorCode: MY_CREDITS_SAGA.NETWORK.MY_CREDITS_API_FAILED,
  missingCartErrorCode: MY_CREDITS_SAGA.VALIDATION.CART_CODE_MISSING,
  message: "Couldn't update credits value to your cart. Please try again later.",
};

export const pointsChange: DeductionChange<PointsRequest> = {
  sendRequest: sendPointsRedemption,
  // Doesn't compare the numbers, because the shopper must remove applied points before they can apply others.
  isApplied: ({ loyaltyInfo }, { userKvzPoints }) =>
    !!loyaltyInfo?.currentRedeemedPoints === !!Number(userKvzPoints),
  requestErrorCode: KVZ_SAGA.NETWORK.KVZ_POINTS_API_FAILED,
  missingCartErrorCode: KVZ_SAGA.VALIDATION.CART_CODE_MISSING,
  message: "Couldn't update your cart loyalty points. Please try again later.",
};

const giftCardRemoval: DeductionChange<GiftCardRemovalRequest> = {
  sendRequest: removeGiftCardApi,
  isApplied: (cart, { giftCardPId }) => !getGiftCards(cart).some(({ id }) => id === giftCardPId),
  requestErrorCode: REMOVE_GIFTCARD_SAGA.NETWORK.REMOVE_GIFT_CARD_API_FAILED,
  missingCartErrorCode: REMOVE_GIFTCARD_SAGA.VALIDATION.CART_CODE_MISSING,
  message: "Couldn't remove gift card. Please try again later.",
};

const giftCardApplication: DeductionChange<GiftCardRequest> = {
  sendRequest: applyGiftCardApi,
  // Compares the last four digits, because the backend may hide the others.
  isApplied: (cart, entry) =>
    getGiftCards(cart).some(({ cardNumber }) => cardNumber?.slice(-4) === entry.cardNumber.slice(-4)),
  requestErrorCode: APPLY_GIFTCARD_SAGA.SYSTEM.CONFIGURATION_ERROR,
  missingCartErrorCode: APPLY_GIFTCARD_SAGA.VALIDATION.CART_CODE_MISSING,
  message: SOMETHING_WENT_WRONG_TRY_LATER,
};

const reportDeduction = (eventType: (typeof CheckoutEventType)['APPLY_KVZ_POINTS' | 'APPLY_GIFT_CARD']) =>
  void reportCheckoutEvent(getPaymentEventData({ eventType }));

interface DeductionErrorCodes {
  SYSTEM: { CONFIGURATION_ERROR: string };
  NETWORK: { FETCH_SAVED_CARD_OFFERS_API_FAILED: string };
}

/**
 * Watches for an action that applies or removes a deduction, and calls `changeCart` for it. Then updates the selected
 * payment method and the bank's offer, because instalment plans and offers are only valid for one total.
 */
const watchDeductionChange = <Query extends DeductionRequest>(
  actionType: string,
  { SYSTEM, NETWORK }: DeductionErrorCodes,
  changeCart: (query: Query) => SagaGenerator<void>,
) =>
  watchInCheckout(actionType, SYSTEM.CONFIGURATION_ERROR, function* changeAndRefresh(query: Query) {
    const refreshOffer = () => refreshBankOffer({ errorCode: NETWORK.FETCH_SAVED_CARD_OFFERS_API_FAILED });
    try {
      yield* withLoadingOverlay(function* changeCartAndPaymentMethod() {
        const previousCart = yield* select(getCheckoutCart);
        yield* changeCart(query);
        yield* refreshPaymentMethod(previousCart, query.isStoreOrder);
      });
    } catch (error) {
      // Even a failed change can remove the bank's offer from the cart, so request it again if the shopper stays on the
      // page. If the dialog leads to another page, the phone may be offline. The request for the offer would then fail
      // as well, and its error would replace the dialog.
      const canStayOnPage = error instanceof AlreadyShownError && error.canStayOnPage;
      if (canStayOnPage) yield* refreshOffer();
      throw error;
    }
    yield* refreshOffer();
  });

export const watchChangeCreditUse = watchDeductionChange(
  WATCH_UPDATE_MY_CREDITS_REQUEST,
  MY_CREDITS_SAGA,
  (choice: CreditRequest) => changeDeduction(creditChange, choice),
);

export const watchApplyRewardPoints = watchDeductionChange(
  WATCH_UPDATE_KVZ_POINTS_REQUEST,
  KVZ_SAGA,
  function* updateKVZPoints(redeemed: PointsRequest) {
    yield* changeDeduction(pointsChange, redeemed);
    if (Number(redeemed.userKvzPoints)) reportDeduction(CheckoutEventType.APPLY_KVZ_POINTS);
    else yield* put(setMustClearPointsForm(true));
  },
);

export const watchRemoveGiftCard = watchDeductionChange(
  WATCH_REMOVE_GIFT_CARD_REQUEST,
  REMOVE_GIFTCARD_SAGA,
  (card: GiftCardRemovalRequest) => changeDeduction(giftCardRemoval, card, CTA_COMPONENT.GO_TO_HOME),
);

/** Applies a gift card. If that fails, stores the error for the gift card form, which shows it instead of a dialog. */
function* applyGiftCardOrStoreError(entry: GiftCardRequest): SagaGenerator<void> {
  try {
    const cart = yield* requestDeductionChange(giftCardApplication, entry);
    yield* storeChangedCart(cart, giftCardApplication.missingCartErrorCode);
    reportDeduction(CheckoutEventType.APPLY_GIFT_CARD);
    yield* put(applyGiftCardSuccess({}));
  } catch (error) {
    if (error instanceof AlreadyShownError) throw error;
    const { message: errorKey = '' } = getBackendError(toApiFailure(error));
    const { message } = getApiErrorDetails(errorKey);
    yield* put(applyGiftCardFailure(message || SOMETHING_WENT_WRONG_TRY_LATER));
  }
}

export const watchApplyGiftCard = watchDeductionChange(
  APPLY_GIFT_CARD.START,
  APPLY_GIFTCARD_SAGA,
  applyGiftCardOrStoreError,
);

/** Names under which the web shop uses this code. */
export {
  applyGiftCardOrStoreError as applyUserGiftCard,
  watchApplyRewardPoints as watchUpdateKVZPointsRequestSaga,
  watchChangeCreditUse as watchUpdateMyCreditsRequestSaga,
  watchRemoveGiftCard as watchRemoveGiftCardRequestSaga,
};
