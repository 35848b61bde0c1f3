/** A store's cart as the commerce services describe it. */
import type { CartAnswer, CartAnswerEntry } from '@/features/basket/state/cartAnswer';
import type { Cart } from '../../../world';
import { cartRecord } from '../carts/record';

/** The tag says colour and size. */
function withTagDetails({ product, entries, ...row }: CartAnswerEntry): CartAnswerEntry {
  const [variant] = product?.variants ?? [];
  return {
    ...row,
    entries: entries?.map(withTagDetails),
    product: product && { ...product, storeColor: variant?.color, sizeGuideCode: variant?.size },
  };
}

/** Stores know one discount for everyone, and one kind of coupon. */
export function toStoreCartRecord(cart: Cart): CartAnswer {
  const { entries, promotionalDiscounts, membershipDiscounts, appliedVouchersInfo, ...record } =
    cartRecord(cart);
  const coupons = appliedVouchersInfo?.map((voucher) => ({ ...voucher, type: 'SerialVoucher' }));
  return {
    ...record,
    entries: entries?.map(withTagDetails),
    productDiscounts: { value: (promotionalDiscounts?.value ?? 0) + (membershipDiscounts?.value ?? 0) },
    orderDiscounts: coupons?.[0]?.appliedValue,
    appliedVouchersInfo: coupons,
  };
}
