import { put, type SagaGenerator, select } from 'typed-redux-saga';
import type { CartAnswer } from '@/features/basket/state/cartAnswer';
import { type ErrorDialogOptions, showErrorAndThrow } from '@/features/checkout/effects/checkoutErrors';
import {
  getCartDataFromResponse,
  updateCartDataOnChangeOfPaymentModeAction,
} from '@/features/checkout/state/cart';
import { getSelectedShippingMethod } from '@/features/checkout/state/shipping';
import { resetAppliedBankOfferStateAction } from '../state/bankOffers';
import { updatePaymentDetailsOnChangeOfPaymentModeAction } from '../state/paymentDetails';
import { getPaymentDetailsReduxState } from '../state/selectors';
import { getPaymentDetailsOnChangeOfPaymentOrNonPaymentMode } from '../state/tenders';

/**
 * Amounts, and which methods are open to them. A cart that is gone leaves both as they are. Any request that changes
 * the cart or reads it can cost it the offer of a card's bank, and the app forgets that offer too.
 */
export function* storeCartAnswer(
  answer: CartAnswer = {},
  errorCode: string,
  words?: ErrorDialogOptions,
): SagaGenerator<void> {
  const cart = getCartDataFromResponse(answer);
  if (!cart.code) showErrorAndThrow(errorCode, words);
  const shippingMethod = yield* select(getSelectedShippingMethod);
  const current = yield* select(getPaymentDetailsReduxState);
  const details = getPaymentDetailsOnChangeOfPaymentOrNonPaymentMode(shippingMethod, current, cart, answer);
  yield* put(updateCartDataOnChangeOfPaymentModeAction(cart));
  yield* put(updatePaymentDetailsOnChangeOfPaymentModeAction(details));
  if (!cart.bankOfferDiscount) yield* put(resetAppliedBankOfferStateAction());
}
