/** Reads the records of the commerce services. */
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

export const getCouponsFromResponse = (entries: readonly (PromotionEntry | null)[] = []) =>
  entries.flatMap((entry) => {
    const { potentialDiscount, endDate, browseUrl } = entry?.promotion ?? {};
    return toList(potentialDiscount).map(({ discount, discountCode, message, threshold }) => ({
      discount: discount || '',
      discountCode: discountCode || '',
      message: message || '',
      threshold: threshold || '',
      endDate: endDate || '',
      browseUrl: browseUrl || '',
    }));
  });

interface ReturnPolicy {
  isExchangeAllowedFlag?: boolean;
  /** In days, like `returnWindow`. */
  exchangeWindow?: string | number;
  isReturnable?: boolean;
  returnWindow?: string | number;
  concept?: string;
}

export function getExchangeReturnPolicyText({
  isExchangeAllowedFlag = true,
  exchangeWindow,
  isReturnable = true,
  returnWindow,
  concept,
}: ReturnPolicy) {
  const within = (days: string | number | undefined, what: string) =>
    days === undefined ? '' : `${days} days easy ${what}`;
  if (isExchangeAllowedFlag) return within(exchangeWindow, `exchange ${isReturnable ? '& return' : 'only'}`);
  if (isReturnable) return within(returnWindow, 'returns');
  return concept === CONCEPT_NESTERRA ? '' : 'Exchange & Return not available';
}

/** The sign beside that line. */
export function getExchangeReturnIcon(isExchangeAllowedFlag = false, isReturnable = false): IconName {
  if (isExchangeAllowedFlag) return 'turn';
  return isReturnable ? 'replay' : 'close';
}

export const checkExchangeAllowedStatus = (first: unknown, second: unknown) => Boolean(first && second);

export interface RuleAction {
  key: string;
  value?: { value?: number };
}

const CHARGE_RULE_KEYS = [
  'APPLY_CIR_CON_CHARGES',
  'APPLY_NDR_CON_CHARGES',
  'OPEN_BOX_CHARGES',
  'APPLY_CANCELLATION_CON_CHARGES',
];

/** Whether cancelling or returning costs the shopper something. Of several rules with one key the last counts. */
export function getFormattedFraudUserDetails(actions?: readonly RuleAction[] | null) {
  const rules = new Map(toList(actions).map(({ key, value }) => [key, value?.value ?? 0]));
  if (!rules.size) return undefined;
  return { applyCancelReturnCharges: CHARGE_RULE_KEYS.some((key) => (rules.get(key) ?? 0) > 0) };
}

/** How many of a product the basket holds. */
export function findProductQuantity(
  entries: readonly { productCode?: string; quantity?: number }[] = [],
  code = '',
) {
  const entry = entries.find(({ productCode }) => productCode === code);
  return entry ? (entry.quantity ?? 1) : 0;
}

/** The products of a basket, those of a combo in the combo's place. */
export const flattenCartEntries = <Entry extends { isCombo?: boolean; entries?: readonly Entry[] }>(
  entries: readonly Entry[] = [],
): Entry[] =>
  entries.flatMap((entry) => (entry.isCombo ? flattenCartEntries(toList(entry.entries)) : [{ ...entry }]));

export const brandSizeInfoRetrive = (
  size: string | undefined,
  details?: readonly { key: string; value: string }[] | null,
) => (size?.trim() && toList(details).find(({ key }) => key === size)?.value) || '';
