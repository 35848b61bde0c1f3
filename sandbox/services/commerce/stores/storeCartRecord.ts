/** The backend's record of a cart in a store. */
import type { CartResponse, CartResponseEntry } from '@/features/basket/state/cartResponse';
import type { Cart } from '../../../world';
import { toCartRecord } from '../carts/cartRecord';

/** Adds the colour and size to the fields from which the app shows them, as on the product's tag. */
function withTagDetails({ product, entries, ...row }: CartResponseEntry): CartResponseEntry {
  const [variant] = product?.variants ?? [];
  return {
    ...row,
    entries: entries?.map(withTagDetails),
    product: product && { ...product, storeColor: variant?.color, sizeGuideCode: variant?.size },
  };
}

/**
 * Converts the cart of a store to the backend's record. It differs from the record of an online cart: the general
 * discount includes that for members, and all vouchers have the same type.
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
