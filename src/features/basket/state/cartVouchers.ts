/** Converts the vouchers in the cart response: those on the cart, and the offers that the shopper can still apply. */
import { MY_CREDITS_VOUCHER_TYPE_CODE } from '@/config/appConstants';
import { roundPrice } from '@/services/amounts';
import { toRecordList } from '@/services/records';
import type { CartResponse } from './cartResponse';

type VoucherResponse = NonNullable<CartResponse['appliedVouchersInfo']>[number];

const toAppliedVoucher = ({
  code = '',
  type = '',
  membershipVoucher = false,
  ...voucher
}: VoucherResponse) => ({
  code,
  /** "SerialVoucher" (refund voucher), "PromotionVoucher", "KVNMyCreditVoucher" or another type of the backend. */
  type,
  membershipVoucher,
  /** The code that the shopper enters or chooses. Some vouchers only have the field `code`. */
  voucherCode: voucher.voucherCode || code,
  value: voucher.appliedValue?.value ?? 0,
});
export type AppliedVoucher = ReturnType<typeof toAppliedVoucher>;

/** Returns the promo codes that are offered for the whole order. */
export const getCartPromotionsFromResponse = ({ potentialOrderPromotions }: CartResponse) =>
  toRecordList(potentialOrderPromotions).flatMap(({ promotion = {} }) =>
    toRecordList(promotion.potentialDiscount).map((offer) => ({
      discount: offer.discount ?? '',
      discountCode: offer.discountCode ?? '',
      message: offer.message ?? '',
      /** Lowest order value for which the code can be applied. */
      threshold: offer.threshold ?? '',
      /** Title that says how much the shopper saves with this code. */
      bestPriceMessage: offer.bestPriceMessage ?? '',
      /** Highest amount that the shopper can save with this code. */
      bestPrice: offer.bestPrice ?? 0,
      /** Whether the shopper saves more with this code than with any other. */
      isBestPrice: offer.isBestPrice ?? false,
      endDate: promotion.endDate ?? '',
      browseUrl: promotion.browseUrl ?? '',
    })),
  );
export type CartPromotionVoucher = ReturnType<typeof getCartPromotionsFromResponse>[number];

const getTotalValue = (vouchers: readonly VoucherResponse[]) =>
  roundPrice(vouchers.reduce((total, { appliedValue }) => total + (appliedValue?.value ?? 0), 0));

/** Returns the total value of the applied vouchers that have this type. */
export const getVoucherAmountByType = ({ appliedVouchersInfo }: CartResponse, voucherType: string) =>
  getTotalValue(toRecordList(appliedVouchersInfo).filter(({ type }) => type === voucherType));

const isCreditVoucher = ({ type }: VoucherResponse) => type === MY_CREDITS_VOUCHER_TYPE_CODE;

/**
 * Returns the applied vouchers and their values, and the promo codes that are offered for the cart. There are three
 * kinds of applied vouchers: offered promo codes, credit vouchers, and all others, such as refund vouchers.
 */
export function getCartVoucherFields(response: CartResponse) {
  const cartPromotions = getCartPromotionsFromResponse(response);
  /** Whether the voucher is one of the promo codes that the basket offers. */
  const isOffered = ({ type, voucherCode }: VoucherResponse) =>
    type === 'PromotionVoucher' && cartPromotions.some(({ discountCode }) => discountCode === voucherCode);

  const vouchers = toRecordList(response.appliedVouchersInfo).filter(({ type }) => type);
  const lastOfferOrCredit = vouchers
    .filter((voucher) => isOffered(voucher) || isCreditVoucher(voucher))
    .at(-1);
  const lastCreditVoucher = vouchers.filter(isCreditVoucher).slice(-1);
  // Leave out credit vouchers. They give credit for the next order, but don't lower the price of this one.
  const discounts = vouchers.filter((voucher) => !isCreditVoucher(voucher));
  const memberDiscounts = discounts.filter(({ membershipVoucher }) => membershipVoucher);
  const otherDiscounts = discounts.filter(({ membershipVoucher }) => !membershipVoucher);
  return {
    cartPromotions,
    /** The last applied voucher that is either an offered promo code or a credit voucher. */
    appliedCartPromotion: lastOfferOrCredit ? toAppliedVoucher(lastOfferOrCredit) : null,
    /** All vouchers except offered promo codes. Contains all credit vouchers, even if their codes are offered. */
    otherAppliedVouchersAndPromotion: vouchers.filter((voucher) => !isOffered(voucher)).map(toAppliedVoucher),
    totalAppliedVouchersDiscount: getTotalValue(otherDiscounts),
    totalAppliedMemberVouchersDiscount: getTotalValue(memberDiscounts),
    /** Credit that the shopper gets for the next order. Only the last credit voucher counts. */
    myCreditVoucherValue: getTotalValue(lastCreditVoucher),
  };
}

/** Names under which the web shop uses this code. */
export {
  getCartVoucherFields as getFormattedAppliedVouchersData,
  getVoucherAmountByType as getFormattedVoucherDataByType,
};
