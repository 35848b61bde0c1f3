/** Finds out which payment modes are available for a cart, and changes its payment mode. */
import type { PaymentMode } from '@/features/payment/state/paymentDetails';
import { calculateTotals, createLines } from '../../../business/basket';
import {
  calculateInstalment,
  instalmentBanks,
  PAY_ON_DELIVERY,
  PAYMENT_MODES,
} from '../../../business/payment';
import { type Cart, sandboxData } from '../../../sandboxData';
import type { CartContext } from '../http';
import { getCartWithErrors } from './shipping';

/** Returns whether payment on delivery (COD) is available, and which kinds of products in the cart prevent it. */
export function getCartRestrictions({ entries, isCollected }: Cart) {
  const specials = createLines(entries).map(({ product }) => product.special);
  const hasCustomFurniture = specials.some(({ vanDelivery }) => vanDelivery === 'made to order');
  const hasGiftCard = specials.some(({ isGiftCard }) => isGiftCard);
  const hasMembership = specials.some(({ isMembership }) => isMembership);
  return {
    isCustomFurniture: hasCustomFurniture,
    isGiftCard: hasGiftCard,
    subscriptionItemPresent: hasMembership,
    codOptionAvailable: !isCollected && !hasCustomFurniture && !hasGiftCard && !hasMembership,
  };
}

/**
 * Returns the amount that is left to pay after points, credit and gift cards. Excludes the fee for payment on delivery
 * and the bank's discount, because they depend on the payment mode.
 */
export function getAmountLeftForPaymentMode(cart: Cart) {
  const termsWithoutFeeAndBankDiscount = { ...cart, payMode: undefined, bankOfferKey: undefined };
  return calculateTotals(cart.entries, cart.owner, termsWithoutFeeAndBankDiscount).total;
}

/** Returns all payment modes, and whether each is available for the cart. Most are limited to a range of amounts. */
export function getPaymentModes(cart: Cart): PaymentMode[] {
  const unpaidAmount = getAmountLeftForPaymentMode(cart);
  const { codOptionAvailable } = getCartRestrictions(cart);
  // Scenarios can limit the payment modes.
  const modes = PAYMENT_MODES.filter(({ code }) => sandboxData.payModes?.includes(code) ?? true);
  return modes.map(({ code, minTotal, maxTotal }) => {
    const isInRange = unpaidAmount >= minTotal && unpaidAmount <= maxTotal;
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
  const payMode = new URLSearchParams(await c.req.text()).get('payMode') ?? '';
  const isAvailable = getPaymentModes(cart).some(({ code, enabled }) => code === payMode && enabled);
  if (!isAvailable) {
    return c.json({ status: 'FAILED', message: 'payment.mode.not.supported' });
  }
  cart.payMode = payMode;
  const cartWithErrors = getCartWithErrors(cart);
  return c.json({
    ...cartWithErrors,
    ...(payMode === 'EMI' && {
      installmentData: {
        emiBankDetails: {
          emiPartnerBankList: createInstalmentPlans(cartWithErrors.cart.totalPrice?.value ?? 0),
        },
      },
    }),
  });
}
