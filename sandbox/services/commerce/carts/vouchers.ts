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
import { type OfCart, refusal } from '../answers';

const TYPES = { promo: 'PromotionVoucher', refund: 'SerialVoucher', credit: 'KVNMyCreditVoucher' } as const;

export const voucherRecord = ({ code, kind, forMembers, value }: AppliedVoucher) => ({
  code,
  voucherCode: code,
  type: TYPES[kind],
  membershipVoucher: Boolean(forMembers),
  appliedValue: { value },
});

type Offer = NonNullable<CartAnswer['potentialOrderPromotions']>[number];
type Discount = NonNullable<NonNullable<Offer['promotion']>['potentialDiscount']>[number];

export const offerRecord = ({ code, text, from, endsIn }: Voucher, worth: Discount = {}): Offer => ({
  promotion: {
    endDate: endsIn ? midnightIn(endsIn) : '',
    browseUrl: '',
    potentialDiscount: [{ discountCode: code, message: text, threshold: from, ...worth }],
  },
});

/** Codes that the shopper can choose, those out of reach too: the app says from which sum on they count. */
export function offeredOn(cart: Cart, lines: readonly Line[]): CartAnswer['potentialOrderPromotions'] {
  const offers = promoCodesFor(cart.concept, cart.owner)
    .map((voucher) => ({ ...voucher, worth: worthOf(voucher, lines) }))
    .filter(({ worth }) => worth > 0);
  const best = Math.max(...offers.map(({ worth }) => worth));
  return offers.map(({ worth, ...voucher }) =>
    offerRecord(voucher, {
      discount: String(worth),
      bestPrice: worth,
      bestPriceMessage: `${voucher.kind === 'credit' ? 'Earn' : 'Save'} ₹${worth} with ${voucher.code}`,
      isBestPrice: worth === best,
    }),
  );
}

export async function apply(cart: Cart, c: OfCart) {
  const code = new URLSearchParams(await c.req.text()).get('voucherId') ?? '';
  const problem = applyVoucher(cart, code, linesOf(cart.entries, cart.owner));
  return problem
    ? refusal(c, 400, 'VoucherOperationError', problem)
    : c.json({ appliedVoucherCodes: cart.vouchers });
}

/** Whoever asks twice, for want of an answer, is told the same. */
export function remove(cart: Cart, c: OfCart) {
  removeVoucher(cart, c.req.param('voucher') ?? '');
  return c.json({ appliedVoucherCodes: cart.vouchers ?? [] });
}
