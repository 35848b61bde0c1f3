/** The rows of the price breakup, which add up to the total of a cart. */
import type { FormattedCart } from './formattedCart';

/** Labels of the rows that the price breakup shows in a special way. */
export const PRICE_LABELS = {
  /** In lower case, because the name of the membership programme is shown before it. */
  MEMBERSHIP_SAVINGS: 'membership savings',
  FURNITURE_SHIPPING: 'Furniture & Large Items Shipping',
  SHIPPING_FEE: 'Shipping fee',
  PLATFORM_FEE: 'Platform fee',
} as const;
/** Shown instead of a price of 0. */
export const FREE = 'Free';

export interface PriceBreakupRow {
  label: string;
  price: string;
  /** Savings and free charges are shown in green. */
  textStatus?: 'green' | '';
}

/** Returns a row that adds the amount to the total, or undefined if the amount is 0 or missing. */
const createCostRow = (label: string, amount = 0): PriceBreakupRow | undefined =>
  amount ? { label, price: `₹${amount}` } : undefined;

/** Returns a row that subtracts the amount from the total, or undefined if the amount is 0 or missing. */
const createSavingsRow = (label: string, amount = 0): PriceBreakupRow | undefined =>
  amount ? { label, price: `- ₹${amount}`, textStatus: 'green' } : undefined;

/** Returns a row with the cost, or "Free" if the amount is 0. If it is null, the charge doesn't apply to this cart. */
function createCostOrFreeRow(label: string, amount: number | null = null): PriceBreakupRow | undefined {
  if (amount === null) return undefined;
  return amount
    ? { label, price: `₹${amount}`, textStatus: '' }
    : { label, price: FREE, textStatus: 'green' };
}

export type PriceBreakupAmounts = Partial<
  Pick<
    FormattedCart,
    | 'totalMrp'
    | 'kelvaraRewardsSavingsAmount'
    | 'promotionalDiscount'
    | 'totalAppliedVouchersDiscount'
    | 'totalMembershipSavings'
    | 'myCreditsAmount'
    | 'giftCardDiscountAmount'
    | 'totalCodCharges'
    | 'zelvoShippingCharges'
    | 'shippingCharges'
    | 'convenienceFee'
  > & { bankOfferDiscount: number }
>;

/** Returns all rows of the price breakup, for a basket or the checkout. */
export const getPriceBreakupDetails = (amounts: PriceBreakupAmounts): PriceBreakupRow[] =>
  [
    createCostRow('Total MRP', amounts.totalMrp),
    createSavingsRow('Kelvara Rewards Savings', amounts.kelvaraRewardsSavingsAmount),
    createSavingsRow('Offer discount', amounts.promotionalDiscount),
    createSavingsRow('Promocode discount', amounts.totalAppliedVouchersDiscount),
    // The backend may send a negative total for the membership. It isn't shown.
    createSavingsRow(PRICE_LABELS.MEMBERSHIP_SAVINGS, Math.max(0, amounts.totalMembershipSavings ?? 0)),
    createSavingsRow('My Credit', amounts.myCreditsAmount),
    createSavingsRow('Gift Card discount', amounts.giftCardDiscountAmount),
    createCostRow('COD charges', amounts.totalCodCharges),
    createSavingsRow('Bank Discount', amounts.bankOfferDiscount),
    createCostOrFreeRow(PRICE_LABELS.FURNITURE_SHIPPING, amounts.zelvoShippingCharges),
    createCostOrFreeRow(PRICE_LABELS.SHIPPING_FEE, amounts.shippingCharges),
    createCostOrFreeRow(PRICE_LABELS.PLATFORM_FEE, amounts.convenienceFee),
  ].filter((row) => row !== undefined);

type MembershipAmounts = Pick<FormattedCart, 'membershipDiscount' | 'totalAppliedMemberVouchersDiscount'>;

/** Returns the rows that the shopper sees after expanding the row "membership savings". */
export function getMembershipSavingsDetails(amounts: MembershipAmounts): PriceBreakupRow[] {
  const savings = [
    { label: 'Offer discount', amount: amounts.membershipDiscount },
    { label: 'Promocode discount', amount: amounts.totalAppliedMemberVouchersDiscount },
  ];
  return savings
    .filter(({ amount }) => amount > 0)
    .map(({ label, amount }) => ({ label, price: `₹${amount}`, textStatus: 'green' }));
}
