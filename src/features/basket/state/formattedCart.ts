/** A basket as every page reads it, made from the services' answer. Amounts are in rupees. */
import { getFormattedPrice } from '@/services/amounts';
import { listOf } from '@/services/records';
import type { CartAnswer } from './cartAnswer';
import { getCartEntriesErrors } from './cartErrors';
import { getFormattedCartEntries } from './cartItems';
import { getFormattedAppliedVouchersData, getFormattedVoucherDataByType } from './cartVouchers';

const NO_MESSAGES = { globalErrorMessage: '', checkoutRestrictionsMessages: [] };

/** `keepsMessages`: the basket has just been checked for the checkout, and says what keeps it from there. */
export function getFormattedCartResponseData(answer: CartAnswer, keepsMessages = false) {
  const { charges = {} } = answer;
  const errors = getCartEntriesErrors(answer);
  const entries = getFormattedCartEntries(answer.entries, errors.cartEntriesErrors);
  const productDiscount = getFormattedPrice(answer.productDiscounts?.value);
  return {
    /** What a signed-in shopper's basket goes by at the services, and a guest's. */
    code: answer.code ?? '',
    guid: answer.guid ?? '',
    entries,
    ...errors,
    ...(!keepsMessages && NO_MESSAGES),
    totalItems: answer.totalItems ?? 0,
    totalUnitCount: answer.totalUnitCount ?? 0,
    totalLoyaltyPoints: answer.totalLoyaltyPoints ?? 0,

    totalMrp: getFormattedPrice(entries.reduce((sum, { mrp }) => sum + mrp, 0)),
    productDiscount,
    orderDiscount: getFormattedPrice(answer.orderDiscounts?.value),
    promotionalDiscount: getFormattedPrice(answer.promotionalDiscounts?.value),
    membershipDiscount: getFormattedPrice(answer.membershipDiscounts?.value),
    totalMembershipSavings: getFormattedPrice(answer.membershipTotalSavings),
    instoreOfferDiscount: getFormattedPrice(
      productDiscount + getFormattedVoucherDataByType(answer, 'INVOICEDISCOUNT'),
    ),
    instoreAppliedVouchers: getFormattedVoucherDataByType(answer, 'SerialVoucher'),
    kelvaraRewardsSavingsAmount: getFormattedPrice(answer.loyaltyDiscount?.value),
    myCreditsAmount: getFormattedPrice(answer.totalWalletRedeemAmount?.value),
    giftCardDiscountAmount: getFormattedPrice(answer.totalGiftCardDiscount?.value),
    totalCodCharges: getFormattedPrice(answer.paymentCost?.value),
    /** A charge that is null does not apply, one of 0 is free. */
    totalCharge: charges.totalCharge ?? null,
    shippingCharges: charges.shippingCharge ?? null,
    zelvoShippingCharges: charges.furnitureCharge ?? null,
    convenienceFee: charges.convenienceFee ?? null,
    totalPrice: getFormattedPrice(answer.totalPrice?.value),
    subtotalPrice: getFormattedPrice(answer.subTotal?.value),
    /** How much more makes delivery free. */
    freeShippingDeficiencyAmount: getFormattedPrice(answer.freeShippingDeficiencyAmount),
    ...getFormattedAppliedVouchersData(answer),

    isCurrentUserLinkedKVZ: answer.loyaltyInfo?.isCurrentUserLinked ?? false,
    isCartEligibleForEMI: answer.installmentEligibleData?.cartEligibility ?? false,
    /** Nothing in it travels: it holds gift cards only. */
    skipShipping: answer.skipShipping ?? false,
    defaultAddressPresent: answer.defaultAddressPresent ?? false,
    appliedProductPromotions: listOf(answer.appliedProductPromotions),
    deliveryMode: answer.deliveryMode ?? {},
  };
}
export type FormattedCart = ReturnType<typeof getFormattedCartResponseData>;

export const CART_INITIAL_STATE = getFormattedCartResponseData({});
