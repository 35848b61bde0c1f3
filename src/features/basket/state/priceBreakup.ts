/** How a basket's total comes about, row by row: the rows add up to it. */
import type { FormattedCart } from './formattedCart';

export interface PriceBreakupRow {
  label: string;
  price: string;
  /** "green" for what the shopper saves. */
  textStatus?: 'green' | '';
}

const createCostRows = (label: string, amount = 0): PriceBreakupRow[] =>
  amount ? [{ label, price: `₹${amount}` }] : [];

const createSavingRows = (label: string, amount = 0): PriceBreakupRow[] =>
  amount ? [{ label, price: `- ₹${amount}`, textStatus: 'green' }] : [];

/** Null: it doesn't apply here. */
const createChargeRows = (label: string, amount: number | null = null): PriceBreakupRow[] =>
  amount === null
    ? []
    : [{ label, price: amount ? `₹${amount}` : 'Free', textStatus: amount ? '' : 'green' }];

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

/** For the baskets of the shop and of a store, and for the checkout: an amount that one of them lacks has no row. */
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

/** What the row "membership savings" is made of. */
export const getMembershipSavingsDetails = (amounts: MembershipAmounts): PriceBreakupRow[] =>
  [
    { label: 'Offer discount', amount: amounts.membershipDiscount },
    { label: 'Promocode discount', amount: amounts.totalAppliedMemberVouchersDiscount },
  ].flatMap(({ label, amount }) =>
    amount > 0 ? [{ label, price: `₹${amount}`, textStatus: 'green' as const }] : [],
  );
