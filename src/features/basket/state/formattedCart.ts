/** Converts the cart response for the pages of the app. All amounts are in rupees. */
import { getFormattedPrice } from '@/services/amounts';
import { toList } from '@/services/records';
import { getCartEntriesErrors } from './cartErrors';
import { getFormattedCartEntries } from './cartItems';
import type { CartResponse } from './cartResponse';
import {
  getFormattedAppliedVouchersData,
  getFormattedVoucherDataByType as getVoucherAmountByType,
} from './cartVouchers';

/** Returns the fields that the basket and the checkout have in common. */
export function getBasketAndCheckoutData(response: CartResponse) {
  const productDiscount = getFormattedPrice(response.productDiscounts?.value);
  return {
    /** Identifies a signed-in shopper's cart. A guest's cart is identified by `guid`. */
    code: response.code ?? '',
    totalItems: response.totalItems ?? 0,
    totalUnitCount: response.totalUnitCount ?? 0,
    totalLoyaltyPoints: response.totalLoyaltyPoints ?? 0,

    productDiscount,
    promotionalDiscount: getFormattedPrice(response.promotionalDiscounts?.value),
    membershipDiscount: getFormattedPrice(response.membershipDiscounts?.value),
    totalMembershipSavings: getFormattedPrice(response.membershipTotalSavings),
    /** This amount and the next one are only shown in the basket of a store, which has its own kinds of discounts. */
    instoreOfferDiscount: getFormattedPrice(
      productDiscount + getVoucherAmountByType(response, 'INVOICEDISCOUNT'),
    ),
    /** Total value of the refund vouchers. */
    instoreAppliedVouchers: getVoucherAmountByType(response, 'SerialVoucher'),
    myCreditsAmount: getFormattedPrice(response.totalWalletRedeemAmount?.value),
    giftCardDiscountAmount: getFormattedPrice(response.totalGiftCardDiscount?.value),
    totalCodCharges: getFormattedPrice(response.paymentCost?.value),
    /** A charge of null doesn't apply to this cart. A charge of 0 is free. */
    totalCharge: response.charges?.totalCharge ?? null,
    shippingCharges: response.charges?.shippingCharge ?? null,
    zelvoShippingCharges: response.charges?.furnitureCharge ?? null,
    convenienceFee: response.charges?.convenienceFee ?? null,
    totalPrice: getFormattedPrice(response.totalPrice?.value),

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
export function getFormattedCartResponseData(response: CartResponse, { keepsMessages = false } = {}) {
  const errors = getCartEntriesErrors(response);
  const entries = getFormattedCartEntries(response.entries, errors.cartEntriesErrors);
  return {
    ...getBasketAndCheckoutData(response),
    /** Identifies a guest's cart. */
    guid: response.guid ?? '',
    entries,
    ...errors,
    ...(!keepsMessages && NO_MESSAGES),

    totalMrp: getFormattedPrice(entries.reduce((sum, { mrp }) => sum + mrp, 0)),
    orderDiscount: getFormattedPrice(response.orderDiscounts?.value),
    kelvaraRewardsSavingsAmount: getFormattedPrice(response.loyaltyDiscount?.value),
    subtotalPrice: getFormattedPrice(response.subTotal?.value),
    /** Amount that is missing for free shipping. */
    freeShippingDeficiencyAmount: getFormattedPrice(response.freeShippingDeficiencyAmount),
    ...getFormattedAppliedVouchersData(response),

    isCurrentUserLinkedKVZ: response.loyaltyInfo?.isCurrentUserLinked ?? false,
    isCartEligibleForEMI: response.installmentEligibleData?.cartEligibility ?? false,
    appliedProductPromotions: toList(response.appliedProductPromotions),
  };
}
export type FormattedCart = ReturnType<typeof getFormattedCartResponseData>;

export const CART_INITIAL_STATE = getFormattedCartResponseData({});
