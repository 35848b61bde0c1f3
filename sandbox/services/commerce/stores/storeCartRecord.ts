/** The backend's record of a cart in a store. */
import type { CartResponse, CartResponseEntry } from '@/features/basket/state/cartResponse';
import type { Cart } from '../../../sandboxData';
import { toCartRecord } from '../carts/cartRecord';

/** Adds the product's colour and size. For a cart in a store, the app expects the size in the field `sizeGuideCode`. */
function withColourAndSize({ product, entries, ...otherFields }: CartResponseEntry): CartResponseEntry {
  const [variant] = product?.variants ?? [];
  return {
    ...otherFields,
    entries: entries?.map(withColourAndSize),
    product: product && { ...product, storeColor: variant?.color, sizeGuideCode: variant?.size },
  };
}

/**
 * Converts a cart in a store to the backend's record. It differs from the record of an online cart: the discount on
 * products includes the members' discount, and all vouchers have the same type.
 */
export function toStoreCartRecord(cart: Cart): CartResponse {
  const { entries, promotionalDiscounts, membershipDiscounts, appliedVouchersInfo, ...record } =
    toCartRecord(cart);
  const coupons = appliedVouchersInfo?.map((voucher) => ({ ...voucher, type: 'SerialVoucher' }));
  return {
    ...record,
    entries: entries?.map(withColourAndSize),
    productDiscounts: { value: (promotionalDiscounts?.value ?? 0) + (membershipDiscounts?.value ?? 0) },
    // In a store, the app allows only one coupon for each purchase.
    orderDiscounts: coupons?.[0]?.appliedValue,
    appliedVouchersInfo: coupons,
  };
}
