/** Promo codes and vouchers: their values, and the conditions for using them. */
import type { ConceptKey } from '@/config/settings';
import { isRegularProduct } from '../catalogue/products';
import type { Cart } from '../sandboxData';
import { shops } from '../shops';
import type { Line } from './basket';
import { addMembershipsFromCart, type Buyer } from './membership';
import { COUPON, getCouponPrice, isCouponApplicable } from './prices';

export interface Voucher {
  code: string;
  /**
   * A promo code is offered to all shoppers. A refund compensates a shopper for a problem. A credit voucher pays
   * nothing now, but earns credit for the next order.
   */
  kind: 'promo' | 'refund' | 'credit';
  text: string;
  /** Value in rupees. If undefined, the voucher reduces full-price products by the percentage in `COUPON`. */
  amount?: number;
  /** Minimum total of the basket in rupees. */
  minTotal: number;
  forMembers?: true;
  /** Days until the voucher expires, at midnight. 1 is today, and 0 means that it has expired. */
  daysLeft?: number;
}

export const VOUCHERS: readonly Voucher[] = [
  { code: COUPON.code, kind: 'promo', text: `${COUPON.percent}% off full-price items`, minTotal: 0 },
  { code: 'TREAT200', kind: 'promo', text: '₹200 off above ₹1,999', amount: 200, minTotal: 1999 },
  { code: 'TODAY100', kind: 'promo', text: '₹100 off above ₹999', amount: 100, minTotal: 999, daysLeft: 1 },
  {
    code: 'MEMBERS150',
    kind: 'promo',
    text: '₹150 off above ₹1,499, for members',
    amount: 150,
    minTotal: 1499,
    forMembers: true,
  },
  {
    code: 'NEXTTIME150',
    kind: 'credit',
    text: '₹150 for your next order, once this one has come',
    amount: 150,
    minTotal: 999,
  },
  {
    code: 'MONSOON100',
    kind: 'promo',
    text: '₹100 off, until yesterday',
    amount: 100,
    minTotal: 0,
    daysLeft: 0,
  },
  {
    code: 'SORRY249',
    kind: 'refund',
    text: '₹249.35 for a parcel that was late',
    amount: 249.35,
    minTotal: 0,
  },
  { code: 'SORRY50', kind: 'refund', text: '₹50 for a lost button', amount: 50, minTotal: 0 },
];

const findVoucher = (code: string) => VOUCHERS.find((voucher) => voucher.code === code.trim().toUpperCase());

const isOfferedTo = ({ forMembers }: Voucher, concept: ConceptKey, shopper?: Buyer) =>
  !forMembers || Boolean(shopper?.memberOf.includes(concept));

/** Returns the vouchers that the app suggests to the shopper, even if their basket isn't large enough yet. */
export const getSuggestedVouchers = (concept: ConceptKey, shopper?: Buyer) =>
  VOUCHERS.filter(
    (voucher) =>
      voucher.kind !== 'refund' && (voucher.daysLeft ?? 1) > 0 && isOfferedTo(voucher, concept, shopper),
  );

const sumTotals = (lines: readonly Line[]) => lines.reduce((sum, { total }) => sum + total, 0);
/** Returns the lines that vouchers can reduce: all except gift cards, memberships and carry bags. */
const getRegularLines = (lines: readonly Line[]) => lines.filter(({ product }) => isRegularProduct(product));

/**
 * Checks whether a voucher reduces the price of a line. Without a fixed amount, it only reduces full-price products.
 */
export function isVoucherValidFor({ amount }: Voucher, { product }: Line) {
  const hasFixedAmount = Boolean(amount);
  return hasFixedAmount ? isRegularProduct(product) : isCouponApplicable(product);
}

/** Returns the value that a voucher would have for these lines, even if their total is still too low for it. */
export function getVoucherValue(voucher: Voucher, lines: readonly Line[]) {
  const validLines = lines.filter((line) => isVoucherValidFor(voucher, line));
  if (!validLines.length) return 0;
  if (voucher.amount) return voucher.amount;
  const discounts = validLines.map(({ total }) => total - getCouponPrice(total));
  return discounts.reduce((sum, discount) => sum + discount, 0);
}

/**
 * Returns the applied vouchers, each with its current value. The value is 0 if the basket no longer meets the voucher's
 * conditions.
 */
export function evaluateVouchers(codes: readonly string[] = [], lines: readonly Line[], shopper?: Buyer) {
  const regularLines = getRegularLines(lines);
  // Undefined if the basket has no products that a voucher could reduce.
  const concept = regularLines[0]?.product.concept;
  const total = sumTotals(lines);
  // Amount that the next voucher can still reduce.
  let reducibleTotal = sumTotals(regularLines);
  return codes.flatMap((code) => {
    const voucher = findVoucher(code);
    if (!voucher) return [];
    const { minTotal, daysLeft = 1 } = voucher;
    const meetsConditions =
      concept && total >= minTotal && daysLeft > 0 && isOfferedTo(voucher, concept, shopper);
    const value = meetsConditions ? Math.min(reducibleTotal, getVoucherValue(voucher, lines)) : 0;
    // A credit voucher only pays for a later order, so it leaves the whole amount to the next voucher.
    const reducesThisOrder = voucher.kind !== 'credit';
    if (reducesThisOrder) reducibleTotal -= value;
    return { ...voucher, isValid: value > 0, value };
  });
}
export type AppliedVoucher = ReturnType<typeof evaluateVouchers>[number];

/** Applies a voucher to the cart. Returns the backend's error code or message if the voucher is refused. */
export function applyVoucher(cart: Cart, code: string, lines: readonly Line[]) {
  const { voucherCodes = [], concept, owner } = cart;
  const { membershipName } = shops[concept];
  const buyer = addMembershipsFromCart(cart.entries, owner);
  const voucher = findVoucher(code);
  if (!voucher || (voucher.forMembers && !membershipName)) return 'voucher.not.found';
  if (voucherCodes.includes(voucher.code)) return 'voucher.already.applied';
  const isRefund = voucher.kind === 'refund';
  const isUsedRefund = isRefund && owner?.orders.some((order) => order.voucherCodes?.includes(voucher.code));
  if (isUsedRefund) return 'voucher.apply.limit.exceeded';
  // A cart can have one refund and one voucher of another kind.
  const hasRefund = voucherCodes.some((appliedCode) => findVoucher(appliedCode)?.kind === 'refund');
  const hasOtherVoucher = voucherCodes.some((appliedCode) => findVoucher(appliedCode)?.kind !== 'refund');
  if (isRefund && hasRefund) return 'voucher.apply.limit.concept.exceeded';
  if (!isRefund && hasOtherVoucher) return 'voucher.apply.limit.exceeded';
  // The app has no message for this error, so it shows the backend's.
  if (!isOfferedTo(voucher, concept, buyer)) return `Only ${membershipName} members can use this voucher`;
  const newVoucherCodes = [...voucherCodes, voucher.code];
  const evaluatedVoucher = evaluateVouchers(newVoucherCodes, lines, buyer).at(-1);
  if (!evaluatedVoucher?.isValid) return 'voucher.cannot.be.redeemed';
  cart.voucherCodes = newVoucherCodes;
  return undefined;
}

export function removeVoucher(cart: Cart, code: string) {
  cart.voucherCodes = cart.voucherCodes?.filter((voucher) => voucher !== code);
}
