/** Converts vouchers to the backend's records, and adds them to a cart or removes them. */
import type { CartResponse } from '@/features/basket/state/cartResponse';
import { createLines, type Line } from '../../../business/basket';
import { getMidnightInDays } from '../../../business/payment';
import {
  type AppliedVoucher,
  applyVoucher,
  getSuggestedVouchers,
  getVoucherValue,
  removeVoucher,
  type Voucher,
} from '../../../business/vouchers';
import type { Cart } from '../../../sandboxData';
import { type CartContext, sendError } from '../http';

const VOUCHER_TYPES = {
  promo: 'PromotionVoucher',
  refund: 'SerialVoucher',
  credit: 'KVNMyCreditVoucher',
} as const;

export const toVoucherRecord = ({ code, kind, forMembers, value }: AppliedVoucher) => ({
  code,
  voucherCode: code,
  type: VOUCHER_TYPES[kind],
  membershipVoucher: Boolean(forMembers),
  appliedValue: { value },
});

type SuggestedVoucherRecord = NonNullable<CartResponse['potentialOrderPromotions']>[number];
type VoucherDiscountRecord = NonNullable<
  NonNullable<SuggestedVoucherRecord['promotion']>['potentialDiscount']
>[number];

/**
 * Converts a voucher that the shopper could apply to the backend's record. `discountFields` contain the voucher's
 * value for the current cart.
 */
export const toSuggestedVoucherRecord = (
  { code, text, minTotal, daysLeft }: Voucher,
  discountFields: VoucherDiscountRecord = {},
): SuggestedVoucherRecord => ({
  promotion: {
    endDate: daysLeft ? getMidnightInDays(daysLeft) : '',
    browseUrl: '',
    potentialDiscount: [{ discountCode: code, message: text, threshold: minTotal, ...discountFields }],
  },
});

/**
 * Returns the vouchers that the app suggests for the cart. Includes vouchers that need a larger order, because the app
 * shows the required amount.
 */
export function getSuggestedVoucherRecords(
  cart: Cart,
  lines: readonly Line[],
): CartResponse['potentialOrderPromotions'] {
  const suggestions = getSuggestedVouchers(cart.concept, cart.owner)
    .map((voucher) => ({ voucher, saving: getVoucherValue(voucher, lines) }))
    .filter(({ saving }) => saving > 0);
  const highestSaving = Math.max(...suggestions.map(({ saving }) => saving));
  return suggestions.map(({ voucher, saving }) =>
    toSuggestedVoucherRecord(voucher, {
      discount: String(saving),
      // For vouchers, the app expects the saving in this field, not a price.
      bestPrice: saving,
      bestPriceMessage: `${voucher.kind === 'credit' ? 'Earn' : 'Save'} ₹${saving} with ${voucher.code}`,
      isBestPrice: saving === highestSaving,
    }),
  );
}

export async function addVoucher(cart: Cart, c: CartContext) {
  const code = new URLSearchParams(await c.req.text()).get('voucherId') ?? '';
  const error = applyVoucher(cart, code, createLines(cart.entries, cart.owner));
  return error
    ? sendError(c, 400, 'VoucherOperationError', error)
    : c.json({ appliedVoucherCodes: cart.voucherCodes });
}

/**
 * Removes a voucher from the cart. Also succeeds if it was already removed, because the app sends the request again if
 * it didn't receive the response.
 */
export function deleteVoucher(cart: Cart, c: CartContext) {
  removeVoucher(cart, c.req.param('voucher') ?? '');
  return c.json({ appliedVoucherCodes: cart.voucherCodes ?? [] });
}
