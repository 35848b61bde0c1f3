/** How a basket's total comes about, row by row: the rows add up to it. */
import type { FormattedCart } from './formattedCart';

export interface PriceBreakupRow {
  label: string;
  price: string;
  /** "green" for what the shopper saves. */
  textStatus?: 'green' | '';
}

const cost = (label: string, amount = 0): PriceBreakupRow[] =>
  amount ? [{ label, price: `₹${amount}` }] : [];

const saving = (label: string, amount = 0): PriceBreakupRow[] =>
  amount ? [{ label, price: `- ₹${amount}`, textStatus: 'green' }] : [];

/** Null: it doesn't apply here. */
const charge = (label: string, amount: number | null = null): PriceBreakupRow[] =>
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
  ...cost('Total MRP', amounts.totalMrp),
  ...saving('Kelvara Rewards Savings', amounts.kelvaraRewardsSavingsAmount),
  ...saving('Offer discount', amounts.promotionalDiscount),
  ...saving('Promocode discount', amounts.totalAppliedVouchersDiscount),
  ...saving('membership savings', Math.max(0, amounts.totalMembershipSavings ?? 0)),
  ...saving('My Credit', amounts.myCreditsAmount),
  ...saving('Gift Card discount', amounts.giftCardDiscountAmount),
  ...cost('COD charges', amounts.totalCodCharges),
  ...saving('Bank Discount', amounts.bankOfferDiscount),
  ...charge('Furniture & Large Items Shipping', amounts.zelvoShippingCharges),
  ...charge('Shipping fee', amounts.shippingCharges),
  ...charge('Platform fee', amounts.convenienceFee),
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
