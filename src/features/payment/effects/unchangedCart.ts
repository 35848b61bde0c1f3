/**
 * Checks before a payment that the cart is still the one on the page. Another phone may have changed it, or a request
 * for which the app had stopped waiting.
 */
import { put, type SagaGenerator, select } from 'typed-redux-saga';
import { getContentsSignature } from '@/features/basket/state/cartItems';
import { type CartResponse, hasCartData } from '@/features/basket/state/cartResponse';
import { requestWithTimeout } from '@/features/checkout/effects/checkoutRequests';
import { type CheckoutCartData, getCartData } from '@/features/checkout/state/cart';
import { hidePaymentsSectionAction } from '@/features/checkout/state/page';
import { updateUserCheckoutStateAction } from '@/features/checkout/state/steps';
import { AlertManager } from '@/services/alerts/alertManager';
import { getFormattedPrice } from '@/services/amounts';
import { withCleanup } from '@/services/withCleanup';
import { applyBankOfferApi } from '../api/cardOffers';
import { getAppliedBankOfferDetails, getPaymentDetailsReduxState } from '../state/selectors';
import { clearCardDetails, hasNoResponse, refreshBankOffer } from './cardOffers';
import { refreshPaymentMethod } from './changePaymentMode';
import { ONLINE_SALES, PaymentError, type PaymentOutcome, type SalesChannel } from './paymentOutcome';

/**
 * Creates an outcome that tells the shopper to check their cart again. By then, the page already shows the new cart.
 */
const createCartChangedOutcome = (shownCart: CheckoutCartData, channel: SalesChannel): PaymentOutcome =>
  function* showThatCartChanged() {
    // Removes the entered card now instead of after the payment. Otherwise `refreshBankOffer` would apply an offer for
    // a card that then disappears from the page.
    yield* clearCardDetails();
    yield* withCleanup(
      () => refreshPaymentMethod(shownCart, channel !== ONLINE_SALES),
      function* refreshOfferUnlessCancelled(isCancelled) {
        if (!isCancelled) yield* refreshBankOffer({ isQuiet: true });
      },
    );
    const { totalPrice } = yield* select(getCartData);
    AlertManager.showAlert(
      totalPrice === shownCart.totalPrice
        ? {
            title: 'Your basket has changed',
            message: 'Please check your items before you pay.',
          }
        : {
            title: 'Your total has changed',
            message: 'Please check the new total before you pay.',
          },
    );
  };

/** Leads back to the shipping step, because the shopper can only choose an address there. */
function* returnToShippingStep(): SagaGenerator<void> {
  yield* put(updateUserCheckoutStateAction(2));
  yield* put(hidePaymentsSectionAction());
  AlertManager.showAlert({
    title: 'Your delivery address has changed',
    message: 'Please select your delivery address again.',
  });
}

/**
 * Fetches the cart from the backend. Reading a cart removes its bank offer. If there is one, this applies the offer
 * again instead, because the response to that contains the cart, too.
 */
function* fetchCurrentCart(
  { cartApi }: SalesChannel,
  cartId: string,
  cartChangedError: PaymentError,
): SagaGenerator<CartResponse> {
  const offer = yield* select(getAppliedBankOfferDetails);
  if (!offer.offerKey) return yield* requestWithTimeout(cartApi, { cartId });
  try {
    return yield* requestWithTimeout(applyBankOfferApi, { cartId, offer });
  } catch (error) {
    // Without a response, the cart counts as unchanged. The shopper can retry, unless there is an order already.
    const canRetry = hasNoResponse(error) && !cartChangedError.orderCode;
    // If the backend refuses the offer, the total is no longer the one on the page.
    throw canRetry ? error : cartChangedError;
  }
}

/**
 * Throws a `PaymentError` if the cart's items, total or address differ from those on the page. Whatever the response
 * leaves out counts as unchanged.
 */
export function* requireUnchangedCart(channel: SalesChannel, orderCode?: string): SagaGenerator<void> {
  const shownCart = yield* select(getCartData);
  const { deliveryAddressId: shownAddressId } = yield* select(getPaymentDetailsReduxState);
  const cartChangedError = new PaymentError(createCartChangedOutcome(shownCart, channel), orderCode);
  const cart = yield* fetchCurrentCart(channel, shownCart.code, cartChangedError);

  const addressId = cart.deliveryAddress?.id;
  const hasOtherAddress = shownAddressId && addressId && addressId !== shownAddressId;
  if (hasOtherAddress) throw new PaymentError(returnToShippingStep, orderCode);

  const total = cart.totalPrice?.value ?? shownCart.totalPrice;
  const hasOtherTotal = getFormattedPrice(total) !== shownCart.totalPrice;
  const shownItems = getContentsSignature(shownCart.entries);
  const items = getContentsSignature(cart.entries);
  const hasOtherItems = shownItems && items !== undefined && items !== shownItems;
  if (!hasCartData(cart) || hasOtherTotal || hasOtherItems) throw cartChangedError;
}

/**
 * Throws a `PaymentError` if the shopper would pay another total than the one on the page. `amount` is what the bank is
 * going to charge. If it equals the total on the page, the cart isn't requested.
 */
export function* requireUnchangedTotal(
  amount: string | null | undefined,
  channel: SalesChannel,
  orderCode?: string,
): SagaGenerator<void> {
  const { totalPrice } = yield* select(getCartData);
  const isSameTotal = Math.abs(Number(amount) - totalPrice) < 1;
  if (!isSameTotal) yield* requireUnchangedCart(channel, orderCode);
}
