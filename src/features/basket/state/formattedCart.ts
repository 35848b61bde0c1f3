/** A basket as every page reads it, made from the services' answer. Amounts are in rupees. */
import { getFormattedPrice } from '@/services/amounts';
import { toList } from '@/services/records';
import type { CartAnswer } from './cartAnswer';
import { getCartEntriesErrors } from './cartErrors';
import { getFormattedCartEntries } from './cartItems';
import { getFormattedAppliedVouchersData, getFormattedVoucherDataByType } from './cartVouchers';

/** What the checkout reads alike. */
export function getCommonCartData(answer: CartAnswer) {
  const productDiscount = getFormattedPrice(answer.productDiscounts?.value);
  return {
    /** What a signed-in shopper's basket goes by at the services. */
    code: answer.code ?? '',
    totalItems: answer.totalItems ?? 0,
    totalUnitCount: answer.totalUnitCount ?? 0,
    totalLoyaltyPoints: answer.totalLoyaltyPoints ?? 0,

    productDiscount,
    promotionalDiscount: getFormattedPrice(answer.promotionalDiscounts?.value),
    membershipDiscount: getFormattedPrice(answer.membershipDiscounts?.value),
    totalMembershipSavings: getFormattedPrice(answer.membershipTotalSavings),
    instoreOfferDiscount: getFormattedPrice(
      productDiscount + getFormattedVoucherDataByType(answer, 'INVOICEDISCOUNT'),
    ),
    instoreAppliedVouchers: getFormattedVoucherDataByType(answer, 'SerialVoucher'),
    myCreditsAmount: getFormattedPrice(answer.totalWalletRedeemAmount?.value),
    giftCardDiscountAmount: getFormattedPrice(answer.totalGiftCardDiscount?.value),
    totalCodCharges: getFormattedPrice(answer.paymentCost?.value),
    /** A charge that is null does not apply, one of 0 is free. */
    totalCharge: answer.charges?.totalCharge ?? null,
    shippingCharges: answer.charges?.shippingCharge ?? null,
    zelvoShippingCharges: answer.charges?.furnitureCharge ?? null,
    convenienceFee: answer.charges?.convenienceFee ?? null,
    totalPrice: getFormattedPrice(answer.totalPrice?.value),

    /** Nothing in it travels: it holds gift cards only. */
    skipShipping: answer.skipShipping ?? false,
    defaultAddressPresent: answer.defaultAddressPresent ?? false,
    deliveryMode: answer.deliveryMode ?? {},
  };
}

const NO_MESSAGES = { globalErrorMessage: '', checkoutRestrictionsMessages: [] };

/** `keepsMessages`: the basket has just been checked for the checkout, and says what keeps it from there. */
export function getFormattedCartResponseData(answer: CartAnswer, keepsMessages = false) {
  const errors = getCartEntriesErrors(answer);
  const entries = getFormattedCartEntries(answer.entries, errors.cartEntriesErrors);
  return {
    ...getCommonCartData(answer),
    /** What a guest's basket goes by at the services. */
    guid: answer.guid ?? '',
    entries,
    ...errors,
    ...(!keepsMessages && NO_MESSAGES),

    totalMrp: getFormattedPrice(entries.reduce((sum, { mrp }) => sum + mrp, 0)),
    orderDiscount: getFormattedPrice(answer.orderDiscounts?.value),
    kelvaraRewardsSavingsAmount: getFormattedPrice(answer.loyaltyDiscount?.value),
    subtotalPrice: getFormattedPrice(answer.subTotal?.value),
    /** How much more makes delivery free. */
    freeShippingDeficiencyAmount: getFormattedPrice(answer.freeShippingDeficiencyAmount),
    ...getFormattedAppliedVouchersData(answer),

    isCurrentUserLinkedKVZ: answer.loyaltyInfo?.isCurrentUserLinked ?? false,
    isCartEligibleForEMI: answer.installmentEligibleData?.cartEligibility ?? false,
    appliedProductPromotions: toList(answer.appliedProductPromotions),
  };
}
export type FormattedCart = ReturnType<typeof getFormattedCartResponseData>;

export const CART_INITIAL_STATE = getFormattedCartResponseData({});
