/** Reads values from the backend's records of products, orders and carts. */
import { CONCEPT_NESTERRA } from '@/config/appConstants';
import { toList } from '@/services/records';
import type { IconName } from '@/ui/views/Icon';

interface Discount {
  discount?: string | number;
  discountCode?: string;
  message?: string;
  threshold?: string | number;
}

export interface PromotionEntry {
  promotion?: { potentialDiscount?: readonly Discount[]; endDate?: string; browseUrl?: string };
}

/** Creates a coupon from one discount of a promotion. Missing fields become empty texts. */
const toCoupon = (
  { discount, discountCode, message, threshold }: Discount,
  { endDate, browseUrl }: NonNullable<PromotionEntry['promotion']>,
) => ({
  discount: discount || '',
  discountCode: discountCode || '',
  message: message || '',
  threshold: threshold || '',
  endDate: endDate || '',
  browseUrl: browseUrl || '',
});

export const getCouponsFromResponse = (entries: readonly (PromotionEntry | null)[] = []) =>
  entries.flatMap((entry) => {
    const promotion = entry?.promotion ?? {};
    return toList(promotion.potentialDiscount).map((discount) => toCoupon(discount, promotion));
  });

interface ReturnPolicy {
  isExchangeAllowedFlag?: boolean;
  /** Number of days in which the product can be exchanged. */
  exchangeWindow?: string | number;
  isReturnable?: boolean;
  /** Number of days in which the product can be returned. */
  returnWindow?: string | number;
  concept?: string;
}

const formatPolicy = (days: string | number | undefined, policy: string) =>
  days === undefined ? '' : `${days} days easy ${policy}`;

export function getExchangeReturnPolicyText({
  isExchangeAllowedFlag = true,
  exchangeWindow,
  isReturnable = true,
  returnWindow,
  concept,
}: ReturnPolicy) {
  if (isExchangeAllowedFlag) {
    return formatPolicy(exchangeWindow, isReturnable ? 'exchange & return' : 'exchange only');
  }
  if (isReturnable) return formatPolicy(returnWindow, 'returns');
  // Nesterra shows a policy only if there is one.
  return concept === CONCEPT_NESTERRA ? '' : 'Exchange & Return not available';
}

/** Returns the icon beside the text of the exchange and return policy. */
export function getExchangeReturnIcon(isExchangeable = false, isReturnable = false): IconName {
  if (isExchangeable) return 'turn';
  return isReturnable ? 'replay' : 'close';
}

/** Checks whether exchanges are allowed for the product and available at the shopper's pincode. */
export const isExchangePossible = (isAllowedForProduct: unknown, isAvailableAtPincode: unknown) =>
  Boolean(isAllowedForProduct && isAvailableAtPincode);

export interface RuleAction {
  key: string;
  value?: { value?: number };
}

/** Keys of the rules that make the shopper pay for a cancellation or return. */
const CHARGE_RULE_KEYS = [
  'APPLY_CIR_CON_CHARGES',
  'APPLY_NDR_CON_CHARGES',
  'OPEN_BOX_CHARGES',
  'APPLY_CANCELLATION_CON_CHARGES',
];

/** Returns whether the shopper must pay for a cancellation or return. Returns undefined if there are no rules. */
export function getCancelReturnCharges(actions?: readonly RuleAction[] | null) {
  // If several rules have the same key, the last one applies.
  const charges = new Map(toList(actions).map(({ key, value }) => [key, value?.value ?? 0]));
  if (charges.size === 0) return undefined;
  return { applyCancelReturnCharges: CHARGE_RULE_KEYS.some((key) => (charges.get(key) ?? 0) > 0) };
}

/** Returns how many pieces of a product are in the cart. An entry without a quantity counts as one piece. */
export function findProductQuantity(
  entries: readonly { productCode?: string; quantity?: number }[] = [],
  code = '',
) {
  const entry = entries.find(({ productCode }) => productCode === code);
  return entry ? (entry.quantity ?? 1) : 0;
}

/** Replaces each combo in a list of cart entries by the products that it consists of. */
export const flattenCartEntries = <Entry extends { isCombo?: boolean; entries?: readonly Entry[] }>(
  entries: readonly Entry[] = [],
): Entry[] =>
  entries.flatMap((entry) => (entry.isCombo ? flattenCartEntries(toList(entry.entries)) : [{ ...entry }]));

/** Returns the brand's measurements for a size, or an empty text. */
export function findSizeMeasurements(
  size: string | undefined,
  measurements?: readonly { key: string; value: string }[] | null,
) {
  if (!size?.trim()) return '';
  return toList(measurements).find(({ key }) => key === size)?.value || '';
}

/** Names under which the web shop uses this code. */
export {
  findSizeMeasurements as brandSizeInfoRetrive,
  getCancelReturnCharges as getFormattedFraudUserDetails,
  isExchangePossible as checkExchangeAllowedStatus,
};
