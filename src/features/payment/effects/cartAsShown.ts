/**
 * Nobody pays for anything but what the page shows. The cart may have changed on another phone, or by a request that
 * was given up.
 */
import { put, type SagaGenerator, select } from 'typed-redux-saga';
import { type CartAnswer, isCartThere } from '@/features/basket/state/cartAnswer';
import { contentOf } from '@/features/basket/state/cartItems';
import { requestWithTimeout } from '@/features/checkout/effects/checkoutRequests';
import { type CheckoutCartData, getCartData } from '@/features/checkout/state/cart';
import { hidePaymentsSectionAction } from '@/features/checkout/state/page';
import { updateUserCheckoutStateAction } from '@/features/checkout/state/steps';
import { AlertManager } from '@/services/alerts/alertManager';
import { getFormattedPrice } from '@/services/amounts';
import { withCleanup } from '@/services/withCleanup';
import { applyBankOfferApi } from '../api/cardOffers';
import { getAppliedBankOfferDetails, getPaymentDetailsReduxState } from '../state/selectors';
import { forgetCard, isUnanswered, renewOffer } from './cardOffers';
import { renewWay } from './changePaymentMode';
import { ONLINE_SALES, PaymentError, type PaymentOutcome, type SalesChannel } from './paymentOutcome';

/** The page has the new cart by then. */
const tellOfChange = (shown: CheckoutCartData, counter: SalesChannel): PaymentOutcome =>
  function* tell() {
    // A bank's offer would be asked for in its name, and it leaves the store with the payment.
    yield* forgetCard();
    const renew = (wasEnded: boolean) => renewOffer(wasEnded, { isQuiet: true });
    yield* withCleanup(() => renewWay(shown, counter !== ONLINE_SALES), renew);
    const { totalPrice } = yield* select(getCartData);
    AlertManager.showAlert(
      totalPrice === shown.totalPrice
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

/** The services take an address with the shipping step only. */
function* chooseAddressAgain(): SagaGenerator<void> {
  yield* put(updateUserCheckoutStateAction(2));
  yield* put(hidePaymentsSectionAction());
  AlertManager.showAlert({
    title: 'Your delivery address has changed',
    message: 'Please select your delivery address again.',
  });
}

/** The offer of a card's bank is gone once the cart is read. Applied once more, it brings the cart as well. */
function* cartByNow(
  { cartApi }: SalesChannel,
  cartId: string,
  changed: PaymentError,
): SagaGenerator<CartAnswer> {
  const offer = yield* select(getAppliedBankOfferDetails);
  if (!offer.offerKey) return yield* requestWithTimeout(cartApi, { cartId });
  try {
    return yield* requestWithTimeout(applyBankOfferApi, { cartId, offer });
  } catch (error) {
    // Nothing has changed that anybody knew of, and the shopper can try again, unless there is an order already.
    if (isUnanswered(error) && !changed.orderCode) throw error;
    // It was part of the sum.
    throw changed;
  }
}

/** What an answer leaves out counts as unchanged. */
export function* needCartAsShown(counter: SalesChannel, orderCode?: string): SagaGenerator<void> {
  const shown = yield* select(getCartData);
  const { deliveryAddressId } = yield* select(getPaymentDetailsReduxState);
  const changed = new PaymentError(tellOfChange(shown, counter), orderCode);
  const cart = yield* cartByNow(counter, shown.code, changed);
  const addressId = cart.deliveryAddress?.id;
  if (deliveryAddressId && addressId && addressId !== deliveryAddressId) {
    throw new PaymentError(chooseAddressAgain, orderCode);
  }
  const sum = cart.totalPrice?.value ?? shown.totalPrice;
  const hasOtherSum = getFormattedPrice(sum) !== shown.totalPrice;
  const [before, now] = [contentOf(shown.entries), contentOf(cart.entries)];
  const hasOtherContent = before && now !== undefined && now !== before;
  if (!isCartThere(cart) || hasOtherSum || hasOtherContent) throw changed;
}

/** `amount`: what the bank would ask for. Where that is unknown, the cart says it. */
export function* needSumAsShown(
  amount: string | null | undefined,
  ...cart: Parameters<typeof needCartAsShown>
): SagaGenerator<void> {
  const { totalPrice } = yield* select(getCartData);
  const isSame = Math.abs(Number(amount) - totalPrice) < 1;
  if (!isSame) yield* needCartAsShown(...cart);
}
