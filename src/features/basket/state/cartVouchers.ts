/** The vouchers on a basket, and the promo codes that its shopper can still use. */
import { MY_CREDITS_VOUCHER_TYPE_CODE } from '@/config/appConstants';
import { getFormattedPrice } from '@/services/amounts';
import { toRecordList } from '@/services/records';
import type { CartAnswer } from './cartAnswer';

type VoucherResponse = NonNullable<CartAnswer['appliedVouchersInfo']>[number];

const toAppliedVoucher = ({
  code = '',
  type = '',
  membershipVoucher = false,
  ...voucher
}: VoucherResponse) => ({
  code,
  /** "SerialVoucher", "PromotionVoucher", "KVNMyCreditVoucher" or one that only the services know. */
  type,
  membershipVoucher,
  voucherCode: voucher.voucherCode || code,
  value: voucher.appliedValue?.value ?? 0,
});
export type AppliedVoucher = ReturnType<typeof toAppliedVoucher>;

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

const getTotalValue = (vouchers: readonly VoucherResponse[]) =>
  getFormattedPrice(vouchers.reduce((sum, { appliedValue }) => sum + (appliedValue?.value ?? 0), 0));

export const getFormattedVoucherDataByType = ({ appliedVouchersInfo }: CartAnswer, wanted: string) =>
  getTotalValue(toRecordList(appliedVouchersInfo).filter(({ type }) => type === wanted));

const isCreditVoucher = ({ type }: VoucherResponse) => type === MY_CREDITS_VOUCHER_TYPE_CODE;

export function getFormattedAppliedVouchersData(answer: CartAnswer) {
  const cartPromotions = getCartPromotionsFromResponse(answer);
  const isListed = ({ type, voucherCode }: VoucherResponse) =>
    type === 'PromotionVoucher' && cartPromotions.some(({ discountCode }) => discountCode === voucherCode);

  const applied = toRecordList(answer.appliedVouchersInfo).filter(({ type }) => type);
  const promotion = applied.filter((voucher) => isListed(voucher) || isCreditVoucher(voucher)).at(-1);
  // Credit is earned once the order has come: it takes nothing off this one.
  const deducted = applied.filter((voucher) => !isCreditVoucher(voucher));
  return {
    cartPromotions,
    /** One of `cartPromotions`, or credit. */
    appliedCartPromotion: promotion ? toAppliedVoucher(promotion) : null,
    otherAppliedVouchersAndPromotion: applied.filter((voucher) => !isListed(voucher)).map(toAppliedVoucher),
    totalAppliedVouchersDiscount: getTotalValue(
      deducted.filter(({ membershipVoucher }) => !membershipVoucher),
    ),
    totalAppliedMemberVouchersDiscount: getTotalValue(
      deducted.filter(({ membershipVoucher }) => membershipVoucher),
    ),
    myCreditVoucherValue: getTotalValue(applied.filter(isCreditVoucher).slice(-1)),
  };
}
