/**
 * Requests that pay a part of the order with credit, reward points or gift cards. Also lists the companies that offer
 * "pay later".
 */
import type { Context } from 'hono';
import { calculateTotals, roundToPaisa } from '../../../business/basket';
import { applyGiftCard, getGiftCardId } from '../../../business/giftCards';
import { PAY_LATER_COMPANIES, RUPEES_PER_POINT } from '../../../business/payment';
import type { Shopper } from '../../../shoppers';
import { type Cart, findCartById } from '../../../world';
import { type CartContext, type SignedInContext, sendCartNotFound, sendError } from '../http';
import { toStoreCartRecord } from '../stores/storeCartRecord';
import { toCartRecord } from './cartRecord';

/** Returns the amount that is left to pay, without the fee for payment on delivery and the bank's discount. */
const getAmountToPay = (cart: Cart) =>
  calculateTotals(cart.entries, cart.owner, { ...cart, payMode: undefined, bankOffer: undefined }).total;

/**
 * Pays with the shopper's credit if `isSelected` is "true", or no longer if it is "false". If it is undefined, changes
 * nothing.
 */
export function applyCredit(cart: Cart, { credit }: Shopper, isSelected?: string) {
  if (isSelected) cart.paidWith = { ...cart.paidWith, credit: isSelected === 'true' ? credit : 0 };
}

export function updateCreditUse(cart: Cart, shopper: Shopper, c: CartContext) {
  applyCredit(cart, shopper, c.req.query('walletSelected'));
  return c.json(toCartRecord(cart));
}

/** Converts the cart to the record that the app expects. Carts in a store have a different one. */
const toCartResponse = (cart: Cart) => (cart.inStore ? toStoreCartRecord(cart) : toCartRecord(cart));

/**
 * Pays a part of an online order with reward points. The form contains the cart's ID. In a store, the URL identifies
 * the cart, so those requests use `redeemPoints` directly.
 */
export async function redeemPointsOnline(c: SignedInContext) {
  const { concept, shopper } = c.var;
  const form = new URLSearchParams(await c.req.text());
  const cart = findCartById(form.get('cartId') ?? '', concept, shopper);
  return cart ? redeemPoints(cart, c) : sendCartNotFound(c);
}

export async function redeemPoints(cart: Cart, c: Context) {
  const form = new URLSearchParams(await c.req.text());
  // Remove the bank's discount, because it was calculated for another amount.
  cart.bankOffer = undefined;
  const points = Number(form.get('redeemPoints'));
  const { minRedeemablePoints: min = 0, maxRedeemablePoints: max = 0 } = toCartRecord(cart).loyaltyInfo ?? {};
  // If the shopper redeems zero points, they no longer pay with points.
  const isAllowed = points === 0 || (points >= min && points <= max);
  if (!isAllowed) {
    return sendError(c, 400, 'LoyaltyError', `You can redeem ${min} to ${max} points for this order`);
  }
  cart.paidWith = { ...cart.paidWith, points: roundToPaisa(points * RUPEES_PER_POINT) };
  return c.json({ cart: toCartResponse(cart) });
}

export async function redeemGiftCard(cart: Cart, c: Context) {
  const { cardNumber, pin } = await c.req.json<{ cardNumber: string; pin: string }>();
  const problem = getAmountToPay(cart) ? applyGiftCard(cart, cardNumber, pin) : 'kvn.giftcard.cannot.apply';
  return problem ? sendError(c, 400, 'GiftCardError', problem) : c.json(toCartResponse(cart));
}

/**
 * Removes a gift card from the cart. Also succeeds if it was already removed, because the app sends the request again
 * if it didn't receive the response.
 */
export function removeGiftCard(cart: Cart, c: Context) {
  const removedId = c.req.query('giftCardPId');
  const giftCards = cart.paidWith?.giftCards?.filter((card) => getGiftCardId(card) !== removedId);
  cart.paidWith = { ...cart.paidWith, giftCards };
  return c.json(toCartResponse(cart));
}

export function sendPayLaterCompanies(cart: Cart, { payLater }: Shopper, c: CartContext) {
  const total = getAmountToPay(cart);
  return c.json({
    bankCode: PAY_LATER_COMPANIES.map(({ code, title, maxTotal }) => {
      const isEligible = total <= maxTotal;
      return {
        key: code,
        value: {
          title,
          isLinked: payLater.includes(code),
          linkAndPay: true,
          isEligible,
          eligibilityFailureReason: isEligible
            ? ''
            : `${title} is available for orders up to ₹${maxTotal.toLocaleString('en-IN')}`,
        },
      };
    }),
  });
}
