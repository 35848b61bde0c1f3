/** Which ways of paying are open to a cart, and the change from one to another. */
import type { PaymentMode } from '@/features/payment/state/paymentDetails';
import { linesOf, sumsOf } from '../../../business/basket';
import { banks, instalment, ON_DELIVERY, PAYMENT_MODES } from '../../../business/payment';
import { type Cart, world } from '../../../world';
import type { CartContext } from '../http';
import { validateCart } from './shipping';

/** What the cart holds that not everyone can be paid for at the door. */
export function getCartRestrictions({ entries, isCollected }: Cart) {
  const specials = linesOf(entries).map(({ product }) => product.special);
  const isCustomFurniture = specials.some(({ delivery }) => delivery === 'own van, made to order');
  const isGiftCard = specials.some((special) => special.isGiftCard);
  const subscriptionItemPresent = specials.some(({ isMembership }) => isMembership);
  const codOptionAvailable = !isCollected && !isCustomFurniture && !isGiftCard && !subscriptionItemPresent;
  return { isCustomFurniture, isGiftCard, subscriptionItemPresent, codOptionAvailable };
}

/** Judged by what is left to pay before the way of paying adds to it, or a bank takes off. */
export function getPaymentModes(cart: Cart): PaymentMode[] {
  const { total } = sumsOf(cart.entries, cart.owner, {
    ...cart,
    payMode: undefined,
    bankOffer: undefined,
  });
  const { codOptionAvailable } = getCartRestrictions(cart);
  const { payModes } = world;
  const offered = PAYMENT_MODES.filter(({ code }) => payModes?.includes(code) ?? true);
  return offered.map(({ code, from, to }) => {
    const isWithin = total >= from && total <= to;
    return {
      code,
      enabled: isWithin && (code !== ON_DELIVERY || codOptionAvailable),
      errMsg: isWithin ? '' : 'checkout.payment.threshold.errormsg',
      threshold: to,
      lowerThreshold: from,
    };
  });
}

const createInstalmentPlans = (amount: number) =>
  banks.map(({ name, code, plans }) => ({
    name,
    issuerCode: code,
    emiPlanList: {
      emiPlans: plans.map(({ months, rate }) => {
        const value = instalment(amount, months, rate);
        return {
          tenureId: `${code}${String(months).padStart(2, '0')}`,
          tenure: months,
          rate,
          emiAmount: { value },
          emiTotal: { value: value * months },
        };
      }),
    },
  }));

export async function changePaymentMode(cart: Cart, c: CartContext) {
  const payMode = new URLSearchParams(await c.req.text()).get('payMode');
  if (!getPaymentModes(cart).some(({ code, enabled }) => code === payMode && enabled)) {
    return c.json({ status: 'FAILED', message: 'payment.mode.not.supported' });
  }
  Object.assign(cart, { payMode });
  const answer = validateCart(cart);
  return c.json({
    ...answer,
    ...(payMode === 'EMI' && {
      installmentData: {
        emiBankDetails: { emiPartnerBankList: createInstalmentPlans(answer.cart.totalPrice?.value ?? 0) },
      },
    }),
  });
}
