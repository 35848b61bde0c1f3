/**
 * Deductions: vouchers, credit, gift cards and reward points. They pay for a part of the order, and the shopper pays
 * the rest with a payment method.
 */
import type { CartResponse } from '@/features/basket/state/cartResponse';
import type { CheckoutCartData } from '@/features/checkout/state/cart';
import type { ShippingMethod } from '@/features/checkout/state/shipping';
import { roundPrice } from '@/services/amounts';
import { WATCH_UPDATE_MY_CREDITS_REQUEST } from './actionTypes';
import {
  type LoyaltyInfo,
  type PaymentDetails,
  ZERO_COST_INITIAL_REDUX_STATE,
  type ZeroCostDetails,
} from './paymentDetails';
import { getMethodsWithAvailability } from './paymentMethods';

/**
 * Rounds points down to two decimals, so that the shopper never sees more than they have. Uses a text such as "0.29e2",
 * which becomes exactly 29. The product 0.29 * 100 is slightly less than 29, and would lose 0.01 points.
 */
const roundDownToTwoDecimals = (points: unknown) => Math.floor(Number(`${points}e2`)) / 100 || 0;

export const getLoyaltyInfo = ({ loyaltyInfo = {} }: Pick<CartResponse, 'loyaltyInfo'>): LoyaltyInfo | null =>
  loyaltyInfo && {
    ...loyaltyInfo,
    totalAvailablePoints: roundDownToTwoDecimals(loyaltyInfo.totalAvailablePoints),
    minRedeemablePoints: roundDownToTwoDecimals(loyaltyInfo.minRedeemablePoints),
    maxRedeemablePoints: roundDownToTwoDecimals(loyaltyInfo.maxRedeemablePoints),
  };

/**
 * Returns whether vouchers, credit, gift cards and points pay for the whole order, so that the shopper needs no payment
 * method, and which of their sections are enabled.
 *
 * Of the sections for credit, gift cards and points, only those stay enabled that the order needs. For example, if a
 * voucher of ₹400 and credit of ₹600 pay for an order of ₹1000, the shopper can still stop using the credit.
 */
export function createZeroCostDetails(cart: CheckoutCartData): ZeroCostDetails {
  const isZeroCost = !cart.totalPrice || cart.paymentMode.code === 'ZERO_COST';
  if (!isZeroCost) return ZERO_COST_INITIAL_REDUX_STATE;

  // The deductions count in this order: vouchers, credit, gift cards, points. A section stays enabled if the deductions
  // before it don't pay for the whole order.
  const vouchers = cart.voucherDiscount + cart.memberVoucherDiscount;
  const vouchersAndCredit = vouchers + cart.myCreditsAmount;
  const allExceptPoints = vouchersAndCredit + cart.giftCardDiscountAmount;
  const coversSubTotal = (amount: number) => roundPrice(amount) >= cart.subTotal;
  // If the amounts don't add up to the subtotal, the cart doesn't contain all of them. Then no section is enabled.
  const hasAllAmounts = coversSubTotal(allExceptPoints + cart.loyaltyDiscount);
  // Vouchers and credit can't pay for charges such as shipping.
  const hasCharges = !!cart.shippingCharges || !!cart.zelvoShippingCharges || !!cart.convenienceFee;
  const areVouchersEnough = !hasCharges && coversSubTotal(vouchers);
  const isCreditEnough = !hasCharges && coversSubTotal(vouchersAndCredit);
  const areGiftCardsEnough = coversSubTotal(allExceptPoints);
  return {
    enabled: true,
    enableMyCreditsSection: hasAllAmounts && !areVouchersEnough,
    enableGiftCardSection: hasAllAmounts && !isCreditEnough,
    enableKvzPointsSection: hasAllAmounts && !areGiftCardsEnough,
  };
}

/**
 * Returns the payment details that depend on the cart, but not what the shopper has entered. Needed after every change
 * of the cart, whether or not the shopper has changed the payment method.
 */
export function getCartDependentDetails(
  shippingMethod: ShippingMethod,
  details: PaymentDetails,
  cart: CheckoutCartData,
  response: CartResponse,
) {
  const emiDetails = { ...details.emiDetails, ...response.installmentEligibleData };
  return {
    loyaltyInfo: getLoyaltyInfo(response),
    emiDetails,
    zeroCostDetails: createZeroCostDetails(cart),
    supportedPaymentMethods: getMethodsWithAvailability(shippingMethod, cart, {
      ...details,
      emiDetails,
    }),
  } satisfies Partial<PaymentDetails>;
}

/** Fields that all requests for credit, gift cards and points have in common. */
export interface DeductionRequest {
  /** True if the cart is paid in a store. */
  isStoreOrder?: boolean;
}

export interface CreditRequest extends DeductionRequest {
  walletSelected: boolean;
}
/** Uses the shopper's credit for the order, or stops using it. */
export const changeCreditUse = (payload: CreditRequest) => ({
  type: WATCH_UPDATE_MY_CREDITS_REQUEST,
  payload,
});

/** Names under which the web shop uses this code. */
export {
  changeCreditUse as updateMyCreditsActions,
  createZeroCostDetails as getZeroCostStateDetails,
  getCartDependentDetails as getPaymentDetailsOnChangeOfPaymentOrNonPaymentMode,
  getLoyaltyInfo as extractLoyaltyInfoFromResponseObject,
};
