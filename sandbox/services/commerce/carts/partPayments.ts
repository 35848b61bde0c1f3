/**
 * Credit, reward points and gift cards, which pay for a part of the order. Also the companies that offer "pay later".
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

/** Returns what is left to pay, without the charge for payment on delivery and the bank's discount. */
const getAmountToPay = (cart: Cart) =>
  calculateTotals(cart.entries, cart.owner, { ...cart, payMode: undefined, bankOffer: undefined }).total;

/**
 * Uses the shopper's credit for the order if `isSelected` is "true", or keeps it if "false". Otherwise changes nothing.
 */
export function applyCredit(cart: Cart, { credit }: Shopper, isSelected?: string) {
  if (isSelected) cart.paidWith = { ...cart.paidWith, credit: isSelected === 'true' ? credit : 0 };
}

export function updateCreditUse(cart: Cart, shopper: Shopper, c: CartContext) {
  applyCredit(cart, shopper, c.req.query('walletSelected'));
  return c.json(toCartRecord(cart));
}

/** Carts of stores have a different format. */
const toCartResponse = (cart: Cart) => (cart.inStore ? toStoreCartRecord(cart) : toCartRecord(cart));

/**
 * Finds the cart by the ID in the form. In a store, the path identifies the cart, so `redeemPoints` is used directly.
 */
export async function redeemPointsOnline(c: SignedInContext) {
  const { concept, shopper } = c.var;
  const form = new URLSearchParams(await c.req.text());
  const cart = findCartById(form.get('cartId') ?? '', concept, shopper);
  return cart ? redeemPoints(cart, c) : sendCartNotFound(c);
}

export async function redeemPoints(cart: Cart, c: Context) {
  const form = new URLSearchParams(await c.req.text());
  // The bank's discount was calculated for another amount.
  cart.bankOffer = undefined;
  const points = Number(form.get('redeemPoints'));
  const { minRedeemablePoints: min = 0, maxRedeemablePoints: max = 0 } = toCartRecord(cart).loyaltyInfo ?? {};
  // Zero removes the points from the order.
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

/** Also succeeds if the card was already removed, because the app retries after a lost response. */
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
