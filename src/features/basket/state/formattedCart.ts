/** Converts the cart response for the pages of the app. All amounts are in rupees. */
import { roundPrice } from '@/services/amounts';
import { toList } from '@/services/records';
import { getCartErrors } from './cartErrors';
import { getFormattedCartEntries } from './cartItems';
import type { CartResponse } from './cartResponse';
import { getCartVoucherFields, getVoucherAmountByType } from './cartVouchers';

/** Returns the fields that the basket and the checkout have in common. */
export function getCommonCartFields(response: CartResponse) {
  const productDiscount = roundPrice(response.productDiscounts?.value);
  return {
    /** Identifies a signed-in shopper's cart. A guest's cart is identified by `guid`. */
    code: response.code ?? '',
    totalItems: response.totalItems ?? 0,
    totalUnitCount: response.totalUnitCount ?? 0,
    totalLoyaltyPoints: response.totalLoyaltyPoints ?? 0,

    productDiscount,
    promotionalDiscount: roundPrice(response.promotionalDiscounts?.value),
    membershipDiscount: roundPrice(response.membershipDiscounts?.value),
    totalMembershipSavings: roundPrice(response.membershipTotalSavings),
    /** This amount and the next one are only shown in the basket of a store, which has its own kinds of discounts. */
    instoreOfferDiscount: roundPrice(productDiscount + getVoucherAmountByType(response, 'INVOICEDISCOUNT')),
    /** Total value of the refund vouchers. */
    instoreAppliedVouchers: getVoucherAmountByType(response, 'SerialVoucher'),
    myCreditsAmount: roundPrice(response.totalWalletRedeemAmount?.value),
    giftCardDiscountAmount: roundPrice(response.totalGiftCardDiscount?.value),
    totalCodCharges: roundPrice(response.paymentCost?.value),
    /** A charge of null doesn't apply to this cart. A charge of 0 is free. */
    totalCharge: response.charges?.totalCharge ?? null,
    shippingCharges: response.charges?.shippingCharge ?? null,
    zelvoShippingCharges: response.charges?.furnitureCharge ?? null,
    convenienceFee: response.charges?.convenienceFee ?? null,
    totalPrice: roundPrice(response.totalPrice?.value),

    /** Whether the cart contains only gift cards, which aren't shipped. */
    skipShipping: response.skipShipping ?? false,
    defaultAddressPresent: response.defaultAddressPresent ?? false,
    deliveryMode: response.deliveryMode ?? {},
  };
}

const NO_MESSAGES = { globalErrorMessage: '', checkoutRestrictionsMessages: [] };

/**
 * Converts the cart response. With `keepsMessages`, the result contains the messages that explain why the shopper can't
 * check out. They are only shown after the shopper has tried to check out.
 */
export function toFormattedCart(response: CartResponse, { keepsMessages = false } = {}) {
  const errors = getCartErrors(response);
  const entries = getFormattedCartEntries(response.entries, errors.cartEntriesErrors);
  return {
    ...getCommonCartFields(response),
    /** Identifies a guest's cart. */
    guid: response.guid ?? '',
    entries,
    ...errors,
    ...(!keepsMessages && NO_MESSAGES),

    totalMrp: roundPrice(entries.reduce((sum, { mrp }) => sum + mrp, 0)),
    orderDiscount: roundPrice(response.orderDiscounts?.value),
    kelvaraRewardsSavingsAmount: roundPrice(response.loyaltyDiscount?.value),
    subtotalPrice: roundPrice(response.subTotal?.value),
    /** Amount that is missing for free shipping. */
    freeShippingDeficiencyAmount: roundPrice(response.freeShippingDeficiencyAmount),
    ...getCartVoucherFields(response),

    isCurrentUserLinkedKVZ: response.loyaltyInfo?.isCurrentUserLinked ?? false,
    isCartEligibleForEMI: response.installmentEligibleData?.cartEligibility ?? false,
    appliedProductPromotions: toList(response.appliedProductPromotions),
  };
}
export type FormattedCart = ReturnType<typeof toFormattedCart>;

export const CART_INITIAL_STATE = toFormattedCart({});

/** Names under which the web shop uses this code. */
export { toFormattedCart as getFormattedCartResponseData };
