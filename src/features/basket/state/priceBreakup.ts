/** The rows of the price breakup, which add up to the total of a cart. */
import type { FormattedCart } from './formattedCart';

export interface PriceBreakupRow {
  label: string;
  price: string;
  /** Savings and free charges are shown in green. */
  textStatus?: 'green' | '';
}

/** Returns a list with a row for the cost. The list is empty if the amount is 0 or missing. */
const createCostRows = (label: string, amount = 0): PriceBreakupRow[] =>
  amount ? [{ label, price: `₹${amount}` }] : [];

/** Returns a list with a row for the savings. The list is empty if the amount is 0 or missing. */
const createSavingRows = (label: string, amount = 0): PriceBreakupRow[] =>
  amount ? [{ label, price: `- ₹${amount}`, textStatus: 'green' }] : [];

/**
 * Returns a list with a row for the charge. The list is empty if the amount is null, because the charge doesn't apply.
 */
function createChargeRows(label: string, amount: number | null = null): PriceBreakupRow[] {
  if (amount === null) return [];
  return amount
    ? [{ label, price: `₹${amount}`, textStatus: '' }]
    : [{ label, price: 'Free', textStatus: 'green' }];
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

/** Returns all rows of the price breakup, for a basket or the checkout. An amount that is missing gets no row. */
export const getPriceBreakupDetails = (amounts: PriceBreakupAmounts): PriceBreakupRow[] => [
  ...createCostRows('Total MRP', amounts.totalMrp),
  ...createSavingRows('Kelvara Rewards Savings', amounts.kelvaraRewardsSavingsAmount),
  ...createSavingRows('Offer discount', amounts.promotionalDiscount),
  ...createSavingRows('Promocode discount', amounts.totalAppliedVouchersDiscount),
  ...createSavingRows('membership savings', Math.max(0, amounts.totalMembershipSavings ?? 0)),
  ...createSavingRows('My Credit', amounts.myCreditsAmount),
  ...createSavingRows('Gift Card discount', amounts.giftCardDiscountAmount),
  ...createCostRows('COD charges', amounts.totalCodCharges),
  ...createSavingRows('Bank Discount', amounts.bankOfferDiscount),
  ...createChargeRows('Furniture & Large Items Shipping', amounts.zelvoShippingCharges),
  ...createChargeRows('Shipping fee', amounts.shippingCharges),
  ...createChargeRows('Platform fee', amounts.convenienceFee),
];

type MembershipAmounts = Pick<FormattedCart, 'membershipDiscount' | 'totalAppliedMemberVouchersDiscount'>;

/** Returns the rows that explain the row "membership savings". */
export function getMembershipSavingsDetails(amounts: MembershipAmounts): PriceBreakupRow[] {
  const savings = [
    { label: 'Offer discount', amount: amounts.membershipDiscount },
    { label: 'Promocode discount', amount: amounts.totalAppliedMemberVouchersDiscount },
  ];
  return savings
    .filter(({ amount }) => amount > 0)
    .map(({ label, amount }) => ({ label, price: `₹${amount}`, textStatus: 'green' }));
}
