/**
 * Handles the requests to pay a part of the order with credit, reward points or gift cards, and the request for the
 * companies that offer "pay later".
 */
import type { Context } from 'hono';
import { roundToPaisa } from '../../../business/basket';
import { applyGiftCard, getGiftCardId } from '../../../business/giftCards';
import { PAY_LATER_COMPANIES, RUPEES_PER_POINT } from '../../../business/payment';
import { type Cart, findCartById } from '../../../sandboxData';
import type { Shopper } from '../../../shoppers';
import { type CartContext, type SignedInContext, sendCartNotFound, sendError } from '../http';
import { formatRupees } from '../products/price';
import { toStoreCartRecord } from '../stores/storeCartRecord';
import { toCartRecord } from './cartRecord';
import { getAmountLeftForPaymentMode } from './paymentModes';

/**
 * Starts or stops paying with the shopper's credit, depending on the request's `walletSelected`. Without this
 * parameter, the cart doesn't change.
 */
export function applyCreditChoice(cart: Cart, { credit }: Shopper, c: CartContext) {
  const { walletSelected } = c.req.query();
  if (walletSelected) cart.paidWith = { ...cart.paidWith, credit: walletSelected === 'true' ? credit : 0 };
}

export function updateCreditUse(cart: Cart, shopper: Shopper, c: CartContext) {
  applyCreditChoice(cart, shopper, c);
  return c.json(toCartRecord(cart));
}

/**
 * Converts an online cart or the cart of a store to the backend's record. The two kinds of carts have different
 * records.
 */
const toOnlineOrStoreRecord = (cart: Cart) =>
  cart.visitedStoreCode ? toStoreCartRecord(cart) : toCartRecord(cart);

/**
 * Pays a part of an online order with reward points. The request's form contains the cart's ID. In a store, the path
 * identifies the cart, so requests from there use `redeemPoints` directly.
 */
export async function redeemPointsForOnlineCart(c: SignedInContext) {
  const { concept, shopper } = c.var;
  const form = new URLSearchParams(await c.req.text());
  const cart = findCartById(form.get('cartId') ?? '', concept, shopper);
  return cart ? redeemPoints(cart, c) : sendCartNotFound(c);
}

export async function redeemPoints(cart: Cart, c: Context) {
  const form = new URLSearchParams(await c.req.text());
  // Remove the bank's discount, because it was calculated for another amount.
  cart.bankOfferKey = undefined;
  const points = Number(form.get('redeemPoints'));
  const { minRedeemablePoints: min = 0, maxRedeemablePoints: max = 0 } = toCartRecord(cart).loyaltyInfo ?? {};
  // The app sends zero points if the shopper no longer wants to pay with points.
  const isAllowed = points === 0 || (points >= min && points <= max);
  if (!isAllowed) {
    return sendError(c, 400, 'LoyaltyError', `You can redeem ${min} to ${max} points for this order`);
  }
  cart.paidWith = { ...cart.paidWith, points: roundToPaisa(points * RUPEES_PER_POINT) };
  return c.json({ cart: toOnlineOrStoreRecord(cart) });
}

export async function redeemGiftCard(cart: Cart, c: Context) {
  const { cardNumber, pin } = await c.req.json<{ cardNumber: string; pin: string }>();
  const isFullyPaid = !getAmountLeftForPaymentMode(cart);
  const errorCode = isFullyPaid ? 'kvn.giftcard.cannot.apply' : applyGiftCard(cart, cardNumber, pin);
  return errorCode ? sendError(c, 400, 'GiftCardError', errorCode) : c.json(toOnlineOrStoreRecord(cart));
}

/**
 * Removes a gift card from the cart. Also succeeds if it was already removed, because the app sends the request again
 * if it didn't receive the response.
 */
export function removeGiftCard(cart: Cart, c: Context) {
  const removedId = c.req.query('giftCardPId');
  const giftCards = cart.paidWith?.giftCards?.filter((card) => getGiftCardId(card) !== removedId);
  cart.paidWith = { ...cart.paidWith, giftCards };
  return c.json(toOnlineOrStoreRecord(cart));
}

/** Sends the "pay later" companies, and whether each is available for this amount and already linked to the shopper. */
export function sendPayLaterCompanies(cart: Cart, { payLater }: Shopper, c: CartContext) {
  const unpaidAmount = getAmountLeftForPaymentMode(cart);
  return c.json({
    bankCode: PAY_LATER_COMPANIES.map(({ code, title, maxTotal }) => {
      const isEligible = unpaidAmount <= maxTotal;
      return {
        key: code,
        value: {
          title,
          isLinked: payLater.includes(code),
          linkAndPay: true,
          isEligible,
          eligibilityFailureReason: isEligible
            ? ''
            : `${title} is available for orders up to ${formatRupees(maxTotal)}`,
        },
      };
    }),
  });
}
