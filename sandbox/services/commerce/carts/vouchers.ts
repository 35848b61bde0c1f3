/** Vouchers as the commerce services describe them, and the requests that put them on a cart. */
import type { CartAnswer } from '@/features/basket/state/cartAnswer';
import { type Line, linesOf } from '../../../business/basket';
import { midnightIn } from '../../../business/payment';
import {
  type AppliedVoucher,
  applyVoucher,
  promoCodesFor,
  removeVoucher,
  type Voucher,
  worthOf,
} from '../../../business/vouchers';
import type { Cart } from '../../../world';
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

type Offer = NonNullable<CartAnswer['potentialOrderPromotions']>[number];
type Discount = NonNullable<NonNullable<Offer['promotion']>['potentialDiscount']>[number];

export const toOfferRecord = ({ code, text, from, endsIn }: Voucher, worth: Discount = {}): Offer => ({
  promotion: {
    endDate: endsIn ? midnightIn(endsIn) : '',
    browseUrl: '',
    potentialDiscount: [{ discountCode: code, message: text, threshold: from, ...worth }],
  },
});

/** Codes that the shopper can choose, those out of reach too: the app says from which sum on they count. */
export function getAvailableOffers(
  cart: Cart,
  lines: readonly Line[],
): CartAnswer['potentialOrderPromotions'] {
  const offers = promoCodesFor(cart.concept, cart.owner)
    .map((voucher) => ({ ...voucher, worth: worthOf(voucher, lines) }))
    .filter(({ worth }) => worth > 0);
  const best = Math.max(...offers.map(({ worth }) => worth));
  return offers.map(({ worth, ...voucher }) =>
    toOfferRecord(voucher, {
      discount: String(worth),
      bestPrice: worth,
      bestPriceMessage: `${voucher.kind === 'credit' ? 'Earn' : 'Save'} ₹${worth} with ${voucher.code}`,
      isBestPrice: worth === best,
    }),
  );
}

export async function addVoucher(cart: Cart, c: CartContext) {
  const code = new URLSearchParams(await c.req.text()).get('voucherId') ?? '';
  const problem = applyVoucher(cart, code, linesOf(cart.entries, cart.owner));
  return problem
    ? sendError(c, 400, 'VoucherOperationError', problem)
    : c.json({ appliedVoucherCodes: cart.vouchers });
}

/** Whoever asks twice, for want of an answer, is told the same. */
export function deleteVoucher(cart: Cart, c: CartContext) {
  removeVoucher(cart, c.req.param('voucher') ?? '');
  return c.json({ appliedVoucherCodes: cart.vouchers ?? [] });
}
