/** The vouchers on a basket, and the promo codes that its shopper can still use. */
import { MY_CREDITS_VOUCHER_TYPE_CODE } from '@/config/appConstants';
import { getFormattedPrice } from '@/services/amounts';
import { toRecordList } from '@/services/records';
import type { CartAnswer } from './cartAnswer';

type RawVoucher = NonNullable<CartAnswer['appliedVouchersInfo']>[number];

const voucherOf = ({ code = '', type = '', membershipVoucher = false, ...voucher }: RawVoucher) => ({
  code,
  /** "SerialVoucher", "PromotionVoucher", "KVNMyCreditVoucher" or one that only the services know. */
  type,
  membershipVoucher,
  voucherCode: voucher.voucherCode || code,
  value: voucher.appliedValue?.value ?? 0,
});
export type AppliedVoucher = ReturnType<typeof voucherOf>;

/** Discounts on the whole order. */
export const getCartPromotionsFromResponse = ({ potentialOrderPromotions }: CartAnswer) =>
  toRecordList(potentialOrderPromotions).flatMap(({ promotion = {} }) =>
    toRecordList(promotion.potentialDiscount).map((offer) => ({
      discount: offer.discount ?? '',
      discountCode: offer.discountCode ?? '',
      message: offer.message ?? '',
      /** What the order must come to. */
      threshold: offer.threshold ?? '',
      bestPriceMessage: offer.bestPriceMessage ?? '',
      bestPrice: offer.bestPrice ?? 0,
      isBestPrice: offer.isBestPrice ?? false,
      endDate: promotion.endDate ?? '',
      browseUrl: promotion.browseUrl ?? '',
    })),
  );
export type CartPromotionVoucher = ReturnType<typeof getCartPromotionsFromResponse>[number];

const sumOf = (vouchers: readonly RawVoucher[]) =>
  getFormattedPrice(vouchers.reduce((sum, { appliedValue }) => sum + (appliedValue?.value ?? 0), 0));

export const getFormattedVoucherDataByType = ({ appliedVouchersInfo }: CartAnswer, wanted: string) =>
  sumOf(toRecordList(appliedVouchersInfo).filter(({ type }) => type === wanted));

const isCredit = ({ type }: RawVoucher) => type === MY_CREDITS_VOUCHER_TYPE_CODE;

export function getFormattedAppliedVouchersData(answer: CartAnswer) {
  const cartPromotions = getCartPromotionsFromResponse(answer);
  const isListed = ({ type, voucherCode }: RawVoucher) =>
    type === 'PromotionVoucher' && cartPromotions.some(({ discountCode }) => discountCode === voucherCode);

  const applied = toRecordList(answer.appliedVouchersInfo).filter(({ type }) => type);
  const promotion = applied.filter((voucher) => isListed(voucher) || isCredit(voucher)).at(-1);
  // Credit is earned once the order has come: it takes nothing off this one.
  const deducted = applied.filter((voucher) => !isCredit(voucher));
  return {
    cartPromotions,
    /** One of `cartPromotions`, or credit. */
    appliedCartPromotion: promotion ? voucherOf(promotion) : null,
    otherAppliedVouchersAndPromotion: applied.filter((voucher) => !isListed(voucher)).map(voucherOf),
    totalAppliedVouchersDiscount: sumOf(deducted.filter(({ membershipVoucher }) => !membershipVoucher)),
    totalAppliedMemberVouchersDiscount: sumOf(deducted.filter(({ membershipVoucher }) => membershipVoucher)),
    myCreditVoucherValue: sumOf(applied.filter(isCredit).slice(-1)),
  };
}
