/** Finds out which payment modes are available for a cart, and changes its payment mode. */
import type { PaymentMode } from '@/features/payment/state/paymentDetails';
import { calculateTotals, createLines } from '../../../business/basket';
import {
  calculateInstalment,
  instalmentBanks,
  PAY_ON_DELIVERY,
  PAYMENT_MODES,
} from '../../../business/payment';
import { type Cart, world } from '../../../world';
import type { CartContext } from '../http';
import { validateCart } from './shipping';

/** Returns whether payment on delivery (COD) is available, and which products of the cart prevent it. */
export function getCartRestrictions({ entries, isCollected }: Cart) {
  const specials = createLines(entries).map(({ product }) => product.special);
  const isCustomFurniture = specials.some(({ vanDelivery }) => vanDelivery === 'made to order');
  const isGiftCard = specials.some((special) => special.isGiftCard);
  const subscriptionItemPresent = specials.some(({ isMembership }) => isMembership);
  const codOptionAvailable = !isCollected && !isCustomFurniture && !isGiftCard && !subscriptionItemPresent;
  return { isCustomFurniture, isGiftCard, subscriptionItemPresent, codOptionAvailable };
}

/**
 * Returns all payment modes, and whether each is available for the cart. Most depend on the total, without the fee for
 * payment on delivery and the bank's discount.
 */
export function getPaymentModes(cart: Cart): PaymentMode[] {
  const { total } = calculateTotals(cart.entries, cart.owner, {
    ...cart,
    payMode: undefined,
    bankOffer: undefined,
  });
  const { codOptionAvailable } = getCartRestrictions(cart);
  // Scenarios can limit the payment modes.
  const modes = PAYMENT_MODES.filter(({ code }) => world.payModes?.includes(code) ?? true);
  return modes.map(({ code, minTotal, maxTotal }) => {
    const isInRange = total >= minTotal && total <= maxTotal;
    return {
      code,
      enabled: isInRange && (code !== PAY_ON_DELIVERY || codOptionAvailable),
      errMsg: isInRange ? '' : 'checkout.payment.threshold.errormsg',
      threshold: maxTotal,
      lowerThreshold: minTotal,
    };
  });
}

/** Returns the instalments (EMI) that each bank offers for the amount. */
const createInstalmentPlans = (amount: number) =>
  instalmentBanks.map(({ name, code, plans }) => ({
    name,
    issuerCode: code,
    emiPlanList: {
      emiPlans: plans.map(({ months, rate }) => {
        const monthlyAmount = calculateInstalment(amount, months, rate);
        return {
          tenureId: `${code}${String(months).padStart(2, '0')}`,
          tenure: months,
          rate,
          emiAmount: { value: monthlyAmount },
          emiTotal: { value: monthlyAmount * months },
        };
      }),
    },
  }));

export async function changePaymentMode(cart: Cart, c: CartContext) {
  const payMode = new URLSearchParams(await c.req.text()).get('payMode');
  const isAvailable = getPaymentModes(cart).some(({ code, enabled }) => code === payMode && enabled);
  if (!isAvailable) {
    return c.json({ status: 'FAILED', message: 'payment.mode.not.supported' });
  }
  Object.assign(cart, { payMode });
  const validatedCart = validateCart(cart);
  return c.json({
    ...validatedCart,
    ...(payMode === 'EMI' && {
      installmentData: {
        emiBankDetails: {
          emiPartnerBankList: createInstalmentPlans(validatedCart.cart.totalPrice?.value ?? 0),
        },
      },
    }),
  });
}
