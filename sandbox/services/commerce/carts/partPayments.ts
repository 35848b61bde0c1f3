/** What pays for a part of the order before money does: credit, reward points, gift cards. And who lends the rest. */
import type { Context } from 'hono';
import { sumsOf, toPaisa } from '../../../business/basket';
import { applyGiftCard, idOf } from '../../../business/giftCards';
import { PAY_LATER, POINT } from '../../../business/payment';
import type { Shopper } from '../../../shoppers';
import { type Cart, cartNamed } from '../../../world';
import { type CartContext, type SignedInContext, sendCartNotFound, sendError } from '../http';
import { toStoreCartRecord } from '../stores/storeCartRecord';
import { cartRecord } from './record';

const getAmountToPay = (cart: Cart) =>
  sumsOf(cart.entries, cart.owner, { ...cart, payMode: undefined, bankOffer: undefined }).total;

/** Undefined leaves it as it was. */
export function applyCredit(cart: Cart, { credit }: Shopper, isWanted?: string) {
  if (isWanted) cart.paidWith = { ...cart.paidWith, credit: isWanted === 'true' ? credit : 0 };
}

export function updateCreditUse(cart: Cart, shopper: Shopper, c: CartContext) {
  applyCredit(cart, shopper, c.req.query('walletSelected'));
  return c.json(cartRecord(cart));
}

const toRecord = (cart: Cart) => (cart.inStore ? toStoreCartRecord(cart) : cartRecord(cart));

export async function redeemPointsOnline(c: SignedInContext) {
  const { concept, shopper } = c.var;
  const form = new URLSearchParams(await c.req.text());
  const cart = cartNamed(form.get('cartId') ?? '', concept, shopper);
  return cart ? redeemPoints(cart, c) : sendCartNotFound(c);
}

export async function redeemPoints(cart: Cart, c: Context) {
  const form = new URLSearchParams(await c.req.text());
  cart.bankOffer = undefined;
  const points = Number(form.get('redeemPoints'));
  const { minRedeemablePoints: least = 0, maxRedeemablePoints: most = 0 } =
    cartRecord(cart).loyaltyInfo ?? {};
  if (points && !(points >= least && points <= most)) {
    return sendError(c, 400, 'LoyaltyError', `Between ${least} and ${most} points can pay for this order`);
  }
  cart.paidWith = { ...cart.paidWith, points: toPaisa(points * POINT) };
  return c.json({ cart: toRecord(cart) });
}

export async function redeemGiftCard(cart: Cart, c: Context) {
  const { cardNumber, pin } = await c.req.json<{ cardNumber: string; pin: string }>();
  const problem = getAmountToPay(cart) ? applyGiftCard(cart, cardNumber, pin) : 'kvn.giftcard.cannot.apply';
  return problem ? sendError(c, 400, 'GiftCardError', problem) : c.json(toRecord(cart));
}

/** Whoever asks twice, for want of an answer, is told the same. */
export function removeGiftCard(cart: Cart, c: Context) {
  const removed = c.req.query('giftCardPId');
  const giftCards = cart.paidWith?.giftCards?.filter((card) => idOf(card) !== removed);
  cart.paidWith = { ...cart.paidWith, giftCards };
  return c.json(toRecord(cart));
}

export function sendPayLaterCompanies(cart: Cart, { payLater }: Shopper, c: CartContext) {
  const total = getAmountToPay(cart);
  return c.json({
    bankCode: PAY_LATER.map(({ code, title, most }) => ({
      key: code,
      value: {
        title,
        isLinked: payLater.includes(code),
        linkAndPay: true,
        isEligible: total <= most,
        eligibilityFailureReason:
          total <= most ? '' : `${title} lends up to ₹${most.toLocaleString('en-IN')}`,
      },
    })),
  });
}
