/** Sends the shopper's saved cards, and checks and applies the discounts that banks give for their cards. */
import { Hono } from 'hono';
import type { AppliedBankOffer } from '@/features/payment/state/bankOffers';
import { calculateTotals } from '../../../business/basket';
import { type BankOffer, findBankOffer, getBankDiscount } from '../../../business/payment';
import { type Cart, findCartById } from '../../../sandboxData';
import type { Card, Shopper } from '../../../shoppers';
import { toCartRecord } from '../carts/cartRecord';
import { type CommerceEnv, sendCartNotFound, sendError } from '../http';

const CARD_CATEGORIES = { credit: 'Credit card', debit: 'Debit card' };

function toBankOfferRecord(
  { key, title, percent, maxDiscount }: BankOffer,
  amount: number,
): AppliedBankOffer {
  const discount = getBankDiscount(key, amount);
  const isMaxDiscount = discount >= maxDiscount;
  return {
    offerId: key,
    offerKey: key,
    offerTitle: title,
    offerPercentage: percent,
    discount,
    // The app shows the percentage, except for the maximum discount, which is less than this percentage.
    discountType: isMaxDiscount ? 'ABSOLUTE' : 'PERCENTAGE',
  };
}

/** Converts a saved card to the backend's record, with the discount that the card's bank gives for this amount. */
function toCardRecord(card: Card, { amount, isDefault }: { amount: number; isDefault: boolean }) {
  const { id, number, issuer, isDebit } = card;
  const offer = findBankOffer(number, amount);
  return {
    id,
    cardNumber: number,
    cardType: { code: issuer },
    cardCategory: isDebit ? CARD_CATEGORIES.debit : CARD_CATEGORIES.credit,
    customerPaymentId: id,
    subscriptionId: id,
    debitCard: isDebit,
    isSecured: true,
    saved: true,
    defaultPayment: isDefault,
    bankOfferInfo: offer ? toBankOfferRecord(offer, amount) : null,
  };
}

export function getSavedCards(cart: Cart, { cards }: Shopper) {
  const { total } = calculateTotals(cart.entries, cart.owner, { ...cart, bankOfferKey: undefined });
  const records = cards.map((card, index) => toCardRecord(card, { amount: total, isDefault: index === 0 }));
  return {
    creditCardPaymentInfos: records.filter(({ debitCard }) => !debitCard),
    debitCardPaymentInfos: records.filter(({ debitCard }) => debitCard),
  };
}

interface ValidationRequest {
  amount: number;
  paymentDetail: { cardToken: string };
}

export const cardOffers = new Hono<CommerceEnv>()
  .post('/refreshCard', (c) => {
    const { concept, shopper } = c.var;
    const cart = findCartById(c.req.query('cartId') ?? '', concept, shopper);
    return cart && shopper ? c.json(getSavedCards(cart, shopper)) : sendCartNotFound(c);
  })
  .post('/getCardCategory', (c) => {
    // The sandbox treats all cards whose numbers begin with 55 as debit cards.
    const isDebit = c.req.query('cardBin')?.startsWith('55');
    return c.json({ cardCategory: isDebit ? CARD_CATEGORIES.debit : CARD_CATEGORIES.credit });
  })
  .post('/validate', async (c) => {
    const { amount, paymentDetail } = await c.req.json<ValidationRequest>();
    const number = Buffer.from(paymentDetail.cardToken, 'base64url').toString();
    const offer = findBankOffer(number, amount);
    return c.json({
      code: 200,
      status: offer ? 1 : 0,
      result: { isValid: Boolean(offer), ...(offer && { offerDetail: toBankOfferRecord(offer, amount) }) },
    });
  })
  .post('/applyOffer', async (c) => {
    const { concept, shopper } = c.var;
    const cart = findCartById(c.req.query('cartId') ?? '', concept, shopper);
    if (!cart) return sendCartNotFound(c);
    const { offerKey } = await c.req.json<Partial<AppliedBankOffer>>();
    const { bankOffer: discount } = calculateTotals(cart.entries, shopper, {
      ...cart,
      bankOfferKey: offerKey,
    });
    if (!discount) {
      return sendError(c, 400, 'BankOfferError', 'This offer does not apply to this order');
    }
    // The discount ends as soon as the app requests or changes the cart.
    cart.bankOfferKey = offerKey;
    return c.json(toCartRecord(cart));
  });
