/** The rows of the price breakup, which add up to the total of a cart. */
import type { FormattedCart } from './formattedCart';

export interface PriceBreakupRow {
  label: string;
  price: string;
  /** Savings and free charges are shown in green. */
  textStatus?: 'green' | '';
}

/** Each of these functions returns a list with one row, or an empty list if the row isn't needed. */
const createCostRows = (label: string, amount = 0): PriceBreakupRow[] =>
  amount ? [{ label, price: `₹${amount}` }] : [];

const createSavingRows = (label: string, amount = 0): PriceBreakupRow[] =>
  amount ? [{ label, price: `- ₹${amount}`, textStatus: 'green' }] : [];

/** A charge of null doesn't apply. A charge of 0 is shown as free. */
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

/** Used for the online basket, the basket in a store and the checkout. Amounts that one of them doesn't have get no row. */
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
