/**
 * Checks before a payment that the cart is still the same as on the page. It may have been changed on another phone, or
 * by a request whose response the app no longer waited for.
 */
import { put, type SagaGenerator, select } from 'typed-redux-saga';
import { getContentsSignature } from '@/features/basket/state/cartItems';
import { type CartResponse, hasCartData } from '@/features/basket/state/cartResponse';
import { requestWithTimeout } from '@/features/checkout/effects/checkoutRequests';
import { type CheckoutCartData, getCheckoutCart } from '@/features/checkout/state/cart';
import { hidePaymentsSectionAction } from '@/features/checkout/state/page';
import { CHECKOUT_STEP, updateCheckoutStep } from '@/features/checkout/state/steps';
import { AlertManager } from '@/services/alerts/alertManager';
import { roundPrice } from '@/services/amounts';
import { withCleanup } from '@/services/withCleanup';
import { applyBankOfferApi } from '../api/cardOffers';
import { getAppliedBankOfferDetails, getPaymentDetails } from '../state/selectors';
import { clearCardDetails, hasNoResponse, refreshBankOffer } from './cardOffers';
import { refreshPaymentMethod } from './changePaymentMethod';
import { ONLINE_SALES, type OutcomeCallback, PaymentError, type SalesChannel } from './paymentOutcome';

/**
 * Creates the callback that shows the shopper that their cart has changed. It is called after the new cart was stored.
 * `previousCart` is the cart that the page showed before.
 */
const createCartChangedCallback = (previousCart: CheckoutCartData, channel: SalesChannel): OutcomeCallback =>
  function* showThatCartChanged() {
    const isStoreOrder = channel !== ONLINE_SALES;
    // Remove the entered card now instead of after the payment. Otherwise, `refreshBankOffer` would apply the offer of
    // a card that then disappears from the page.
    yield* clearCardDetails();
    // Request the bank's offer again even if `refreshPaymentMethod` throws, because its requests may have removed it.
    yield* withCleanup(
      () => refreshPaymentMethod(previousCart, isStoreOrder),
      function* refreshOfferUnlessCancelled(isCancelled) {
        if (!isCancelled) yield* refreshBankOffer({ isQuiet: true });
      },
    );
    const { totalPrice } = yield* select(getCheckoutCart);
    AlertManager.showAlert(
      totalPrice === previousCart.totalPrice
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

/** Takes the shopper back to the shipping step, because they can only choose an address there. */
function* askToSelectAddressAgain(): SagaGenerator<void> {
  yield* put(updateCheckoutStep(CHECKOUT_STEP.SHIPPING));
  yield* put(hidePaymentsSectionAction());
  AlertManager.showAlert({
    title: 'Your delivery address has changed',
    message: 'Please select your delivery address again.',
  });
}

/**
 * Fetches the cart without removing its bank offer, which a plain cart request would do. So if there is an offer, this
 * sends the request that applies it again, because that response also contains the cart. Throws `cartChangedError` if
 * the backend refuses the offer, because the total is then no longer the one on the page.
 *
 * If the order is already prepared, also throws that error if there is no response. The bank's amount is then unknown
 * or differs from the total on the page, so the cart has most likely changed.
 */
function* fetchCartAndKeepOffer(
  { cartApi }: SalesChannel,
  cartId: string,
  cartChangedError: PaymentError,
): SagaGenerator<CartResponse> {
  const offer = yield* select(getAppliedBankOfferDetails);
  if (!offer.offerKey) return yield* requestWithTimeout(cartApi, { cartId });
  try {
    return yield* requestWithTimeout(applyBankOfferApi, { cartId, offer });
  } catch (error) {
    const isOrderPrepared = !!cartChangedError.orderCode;
    const mayBeUnchanged = hasNoResponse(error) && !isOrderPrepared;
    throw mayBeUnchanged ? error : cartChangedError;
  }
}

/** Checks whether two carts contain different items. Returns false if the items of one cart are unknown. */
function haveDifferentItems(shownCart: CheckoutCartData, cart: CartResponse) {
  const shownItems = getContentsSignature(shownCart.entries);
  const items = getContentsSignature(cart.entries);
  // The page never shows an empty cart, so an empty text means that its items are unknown. The response can be empty.
  const areShownItemsKnown = !!shownItems;
  const areItemsKnown = items !== undefined;
  return areShownItemsKnown && areItemsKnown && items !== shownItems;
}

/**
 * Throws a `PaymentError` if the cart's items, total or address differ from those on the page, or if the cart no longer
 * exists. Fields that the response doesn't contain count as unchanged.
 */
export function* requireUnchangedCart(channel: SalesChannel, orderCode?: string): SagaGenerator<void> {
  const shownCart = yield* select(getCheckoutCart);
  const { deliveryAddressId: shownAddressId } = yield* select(getPaymentDetails);
  const cartChangedError = new PaymentError(createCartChangedCallback(shownCart, channel), orderCode);
  const cart = yield* fetchCartAndKeepOffer(channel, shownCart.code, cartChangedError);

  const addressId = cart.deliveryAddress?.id;
  const hasOtherAddress = shownAddressId && addressId && addressId !== shownAddressId;
  if (hasOtherAddress) throw new PaymentError(askToSelectAddressAgain, orderCode);

  const total = cart.totalPrice?.value ?? shownCart.totalPrice;
  const hasOtherTotal = roundPrice(total) !== shownCart.totalPrice;
  const hasCartDisappeared = !hasCartData(cart);
  if (hasCartDisappeared || hasOtherTotal || haveDifferentItems(shownCart, cart)) throw cartChangedError;
}

/**
 * Compares the amount that the bank is going to charge with the total on the page. If they differ, or if the amount is
 * unknown, checks the cart again, and throws a `PaymentError` if it has changed.
 */
export function* recheckCartIfAmountDiffers(
  chargedAmount: string | null | undefined,
  channel: SalesChannel,
  orderCode?: string,
): SagaGenerator<void> {
  const { totalPrice } = yield* select(getCheckoutCart);
  // Amounts that differ by less than a rupee count as equal. An unknown amount counts as different.
  const isSameTotal = Math.abs(Number(chargedAmount) - totalPrice) < 1;
  if (!isSameTotal) yield* requireUnchangedCart(channel, orderCode);
}
