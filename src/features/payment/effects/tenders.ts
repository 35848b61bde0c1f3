/** Credit, reward points and gift cards: the services take them off the cart, and the page follows its new sums. */

import { put, type SagaGenerator, select } from 'typed-redux-saga';
import { SOMETHING_WENT_WRONG_TRY_LATER } from '@/config/appConstants';
import { cartDetailsApi } from '@/features/basket/api/cart';
import type { CartAnswer } from '@/features/basket/state/cartAnswer';
import {
  AlreadyShownError,
  showErrorAndThrow,
  watchInCheckout,
  withErrorDialog,
} from '@/features/checkout/effects/checkoutErrors';
import { requestWithTimeout } from '@/features/checkout/effects/checkoutRequests';
import { needLogin } from '@/features/checkout/effects/loginCheck';
import { getCartCodeSelector, getCartData } from '@/features/checkout/state/cart';
import { unpaidCartApi } from '@/features/instore/api/payment';
import { CTA_COMPONENT, type CtaComponent } from '@/services/alerts/alertManager';
import { getApiErrorMessage } from '@/services/alerts/apiErrorMessages';
import { QUICK_CHECKOUT_ERRORS } from '@/services/alerts/errorCodes';
import { getServiceError, isClientError, toApiFailure } from '@/services/http';
import { toList } from '@/services/records';
import { CheckoutEventType, getPaymentEventData } from '@/services/reports/checkoutEventData';
import { newCheckoutEventTracker } from '@/services/reports/shopping';
import type { Shopper } from '@/services/session/shopper';
import { withLoadingOverlay } from '@/services/withCleanup';
import { applyGiftCardApi, myCreditsApi, removeGiftCardApi, updateKvzPointsApi } from '../api/tenders';
import {
  APPLY_GIFT_CARD,
  WATCH_REMOVE_GIFT_CARD_REQUEST,
  WATCH_UPDATE_KVZ_POINTS_REQUEST,
  WATCH_UPDATE_MY_CREDITS_REQUEST,
} from '../state/actionTypes';
import {
  type AppliedGiftCardKey,
  applyGiftCardFailure,
  applyGiftCardSuccess,
  type GiftCardEntry,
} from '../state/giftCards';
import { clearApplyKvzPointsFormAction } from '../state/paymentDetails';
import type { RedeemedPoints } from '../state/points';
import type { CreditChoice, OfCart } from '../state/tenders';
import { refreshBankOffer } from './cardOffers';
import { storeCartAnswer } from './cartAnswer';
import { renewWay } from './changePaymentMode';

const { MY_CREDITS_SAGA, KVZ_SAGA, REMOVE_GIFTCARD_SAGA, APPLY_GIFTCARD_SAGA } =
  QUICK_CHECKOUT_ERRORS.PAYMENT;

interface TenderChange<Query extends OfCart> {
  ask: (query: Query, shopper: Shopper) => Promise<CartAnswer>;
  /** Whether the cart has it. */
  isMade: (cart: CartAnswer, query: Query) => boolean;
  /** The codes of a failed request, and of an answer without a cart. */
  failed: string;
  noCart: string;
  message: string;
}

const storeCart = (cart: CartAnswer, errorCode: string) =>
  storeCartAnswer(cart, errorCode, {
    message: SOMETHING_WENT_WRONG_TRY_LATER,
    ctaComponent: CTA_COMPONENT.GO_TO_HOME,
  });

/**
 * Fails where the cart is without the change. After anything but a refusal only the cart itself can tell, and the page
 * shows what it costs; a shopper whose cart can't be read goes back to the basket, for the sum here may be wrong.
 */
export function* makeChange<Query extends OfCart>(
  change: TenderChange<Query>,
  query: Query,
): SagaGenerator<CartAnswer> {
  const { ask, isMade, failed, noCart, message } = change;
  yield* needLogin();
  try {
    return yield* requestWithTimeout(ask, query);
  } catch (error) {
    if (isClientError(error)) throw error;
    const cartId = yield* select(getCartCodeSelector);
    const read = query.isStoreOrder ? unpaidCartApi : cartDetailsApi;
    const cart = yield* withErrorDialog(failed, () => requestWithTimeout(read, { cartId }), { message });
    if (isMade(cart, query)) return cart;
    yield* storeCart(cart, noCart);
    throw error;
  }
}

/** For changes whose failure is told in a dialog. */
function* changeTender<Query extends OfCart>(
  change: TenderChange<Query>,
  query: Query,
  ctaComponent: CtaComponent = CTA_COMPONENT.OK,
): SagaGenerator<void> {
  try {
    yield* storeCart(yield* makeChange(change, query), change.noCart);
  } catch (error) {
    if (error instanceof AlreadyShownError) throw error;
    showErrorAndThrow(change.failed, {
      message: getServiceError(toApiFailure(error)).message ?? change.message,
      ctaComponent,
    });
  }
}

const getGiftCards = ({ appliedGiftCards }: CartAnswer) => toList(appliedGiftCards?.giftCards);

const creditChange: TenderChange<CreditChoice> = {
  ask: myCreditsApi,
  isMade: ({ totalWalletRedeemAmount }, { walletSelected }) =>
    !!totalWalletRedeemAmount?.value === walletSelected,
  failed: MY_CREDITS_SAGA.NETWORK.MY_CREDITS_API_FAILED,
  noCart: MY_CREDITS_SAGA.VALIDATION.CART_CODE_MISSING,
  message: "Couldn't update credits value to your cart. Please try again later.",
};

export const points: TenderChange<RedeemedPoints> = {
  ask: updateKvzPointsApi,
  isMade: ({ loyaltyInfo }, { userKvzPoints }) =>
    !!loyaltyInfo?.currentRedeemedPoints === !!Number(userKvzPoints),
  failed: KVZ_SAGA.NETWORK.KVZ_POINTS_API_FAILED,
  noCart: KVZ_SAGA.VALIDATION.CART_CODE_MISSING,
  message: "Couldn't update your cart loyalty points. Please try again later.",
};

const giftCardRemoval: TenderChange<AppliedGiftCardKey> = {
  ask: removeGiftCardApi,
  isMade: (cart, { giftCardPId }) => !getGiftCards(cart).some(({ id }) => id === giftCardPId),
  failed: REMOVE_GIFTCARD_SAGA.NETWORK.REMOVE_GIFT_CARD_API_FAILED,
  noCart: REMOVE_GIFTCARD_SAGA.VALIDATION.CART_CODE_MISSING,
  message: "Couldn't remove gift card. Please try again later.",
};

const giftCardChange: TenderChange<GiftCardEntry> = {
  ask: applyGiftCardApi,
  // The services may show no more than the end of a number.
  isMade: (cart, entry) =>
    getGiftCards(cart).some(({ cardNumber }) => cardNumber?.slice(-4) === entry.cardNumber.slice(-4)),
  failed: APPLY_GIFTCARD_SAGA.SYSTEM.CONFIGURATION_ERROR,
  noCart: APPLY_GIFTCARD_SAGA.VALIDATION.CART_CODE_MISSING,
  message: SOMETHING_WENT_WRONG_TRY_LATER,
};

const reportTender = (eventType: (typeof CheckoutEventType)['APPLY_KVZ_POINTS' | 'APPLY_GIFT_CARD']) =>
  void newCheckoutEventTracker(getPaymentEventData({ eventType }));

interface TenderErrorCodes {
  SYSTEM: { CONFIGURATION_ERROR: string };
  NETWORK: { FETCH_SAVED_CARD_OFFERS_API_FAILED: string };
}

/** What banks take off, and instalments, are for the old sum. Even a refused change can cost the cart a bank's offer. */
const watchTender = <Query extends OfCart>(
  start: string,
  { SYSTEM, NETWORK }: TenderErrorCodes,
  work: (query: Query) => SagaGenerator<void>,
) =>
  watchInCheckout(start, SYSTEM.CONFIGURATION_ERROR, function* changeAndRenew(query: Query) {
    const renew = () => refreshBankOffer(false, { errorCode: NETWORK.FETCH_SAVED_CARD_OFFERS_API_FAILED });
    try {
      yield* withLoadingOverlay(function* change() {
        const before = yield* select(getCartData);
        yield* work(query);
        yield* renewWay(before, query.isStoreOrder);
      });
    } catch (error) {
      // Whoever must leave the page needs no offer there, and should the line be gone, would read of that alone.
      if (error instanceof AlreadyShownError && error.mayStay) yield* renew();
      throw error;
    }
    yield* renew();
  });

export const watchUpdateMyCreditsRequestSaga = watchTender(
  WATCH_UPDATE_MY_CREDITS_REQUEST,
  MY_CREDITS_SAGA,
  (choice: CreditChoice) => changeTender(creditChange, choice),
);

export const watchUpdateKVZPointsRequestSaga = watchTender(
  WATCH_UPDATE_KVZ_POINTS_REQUEST,
  KVZ_SAGA,
  function* updateKVZPoints(redeemed: RedeemedPoints) {
    yield* changeTender(points, redeemed);
    if (Number(redeemed.userKvzPoints)) reportTender(CheckoutEventType.APPLY_KVZ_POINTS);
    else yield* put(clearApplyKvzPointsFormAction(true));
  },
);

export const watchRemoveGiftCardRequestSaga = watchTender(
  WATCH_REMOVE_GIFT_CARD_REQUEST,
  REMOVE_GIFTCARD_SAGA,
  (card: AppliedGiftCardKey) => changeTender(giftCardRemoval, card, CTA_COMPONENT.GO_TO_HOME),
);

/** Its form says what is against the card. */
function* applyUserGiftCard(entry: GiftCardEntry): SagaGenerator<void> {
  try {
    yield* storeCart(yield* makeChange(giftCardChange, entry), giftCardChange.noCart);
    reportTender(CheckoutEventType.APPLY_GIFT_CARD);
    yield* put(applyGiftCardSuccess({}));
  } catch (error) {
    if (error instanceof AlreadyShownError) throw error;
    const { message: code = '' } = getServiceError(toApiFailure(error));
    yield* put(applyGiftCardFailure(getApiErrorMessage(code).message || SOMETHING_WENT_WRONG_TRY_LATER));
  }
}

export const watchApplyGiftCard = watchTender(APPLY_GIFT_CARD.START, APPLY_GIFTCARD_SAGA, applyUserGiftCard);
