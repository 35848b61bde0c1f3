/** Converts the cart of a store to the backend's record. */
import type { CartResponse, CartResponseEntry } from '@/features/basket/state/cartResponse';
import type { Cart } from '../../../world';
import { toCartRecord } from '../carts/cartRecord';

/** Adds the colour and size, which the app shows as they are on the product's tag. */
function withTagDetails({ product, entries, ...row }: CartResponseEntry): CartResponseEntry {
  const [variant] = product?.variants ?? [];
  return {
    ...row,
    entries: entries?.map(withTagDetails),
    product: product && { ...product, storeColor: variant?.color, sizeGuideCode: variant?.size },
  };
}

/**
 * Differs from an online cart: members' discounts are part of the general discount, and all vouchers have the same
 * type.
 */
export function toStoreCartRecord(cart: Cart): CartResponse {
  const { entries, promotionalDiscounts, membershipDiscounts, appliedVouchersInfo, ...record } =
    toCartRecord(cart);
  const coupons = appliedVouchersInfo?.map((voucher) => ({ ...voucher, type: 'SerialVoucher' }));
  return {
    ...record,
    entries: entries?.map(withTagDetails),
    productDiscounts: { value: (promotionalDiscounts?.value ?? 0) + (membershipDiscounts?.value ?? 0) },
    orderDiscounts: coupons?.[0]?.appliedValue,
    appliedVouchersInfo: coupons,
  };
}
