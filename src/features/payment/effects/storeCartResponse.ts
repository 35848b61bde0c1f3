import { put, type SagaGenerator, select } from 'typed-redux-saga';
import type { CartResponse } from '@/features/basket/state/cartResponse';
import { type ErrorDialogOptions, showErrorAndThrow } from '@/features/checkout/effects/checkoutErrors';
import { getCartDataFromResponse, updateCartInPaymentStep } from '@/features/checkout/state/cart';
import { getSelectedShippingMethod } from '@/features/checkout/state/shipping';
import { resetAppliedBankOfferStateAction } from '../state/bankOffers';
import { getCartDependentDetails } from '../state/deductions';
import { updateDetailsInPaymentStep } from '../state/paymentDetails';
import { getPaymentDetails } from '../state/selectors';

/**
 * Stores the amounts of a cart response, and which payment methods are available for them. If the response contains no
 * cart, shows an error and throws, and the store stays as it is.
 */
export function* storeCartResponse(
  response: CartResponse = {},
  errorCode: string,
  errorDialog?: ErrorDialogOptions,
): SagaGenerator<void> {
  const cart = getCartDataFromResponse(response);
  if (!cart.code) showErrorAndThrow(errorCode, errorDialog);
  const shippingMethod = yield* select(getSelectedShippingMethod);
  const currentDetails = yield* select(getPaymentDetails);
  const newDetails = getCartDependentDetails(shippingMethod, currentDetails, cart, response);
  yield* put(updateCartInPaymentStep(cart));
  yield* put(updateDetailsInPaymentStep(newDetails));
  // The bank offer may be gone, because any request for the cart can remove it.
  if (!cart.bankOfferDiscount) yield* put(resetAppliedBankOfferStateAction());
}
