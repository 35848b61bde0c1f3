import type { CartResponse } from '@/features/basket/state/cartResponse';
import { getCartDataFromResponse } from '@/features/checkout/state/cart';
import { createZeroCostDetails } from './deductions';

interface Deductions {
  vouchers?: number;
  credit?: number;
  giftCards?: number;
  points?: number;
  shipping?: number;
}
const createCartPaidBy = ({ vouchers, credit, giftCards, points, shipping }: Deductions): CartResponse => ({
  subTotal: { value: 1000 },
  appliedVouchersInfo: [
    { type: 'PromotionVoucher', appliedValue: { value: vouchers } },
    { type: 'PromotionVoucher', appliedValue: { value: 0 }, membershipVoucher: true },
  ],
  totalWalletRedeemAmount: { value: credit },
  totalGiftCardDiscount: { value: giftCards },
  loyaltyDiscount: { value: points },
  charges: { shippingCharge: shipping },
});

test.each<[string, Deductions, string[]]>([
  ['vouchers', { vouchers: 1000 }, []],
  ['credit', { credit: 1000 }, ['credit']],
  ['vouchers and credit, to the paisa', { vouchers: 400.1, credit: 599.9 }, ['credit']],
  ['credit, but not the shipping charge', { credit: 1000, shipping: 49 }, ['credit', 'gift cards']],
  ['gift cards', { giftCards: 1000 }, ['credit', 'gift cards']],
  [
    'gift cards and points',
    { giftCards: 700, points: 300, shipping: 49 },
    ['credit', 'gift cards', 'points'],
  ],
  ['points', { points: 1000 }, ['credit', 'gift cards', 'points']],
  ['amounts of which the cart lists only a part', { vouchers: 200 }, []],
])(
  'if an order is fully paid with %s, only the sections that it needs stay enabled',
  (_, deductions, sections) => {
    const details = createZeroCostDetails(getCartDataFromResponse(createCartPaidBy(deductions)));
    expect(details).toEqual({
      enabled: true,
      enableMyCreditsSection: sections.includes('credit'),
      enableGiftCardSection: sections.includes('gift cards'),
      enableKvzPointsSection: sections.includes('points'),
    });
  },
);

test.each([
  ['is not fully paid if an amount is left', 1, undefined, false],
  ['is fully paid if its payment mode is ZERO_COST', 1, 'ZERO_COST', true],
  ['is fully paid if nothing is left to pay', 0, 'UPI', true],
])('an order %s', (_, value, code, isPaid) => {
  const cart = getCartDataFromResponse({ totalPrice: { value }, paymentMode: { code } });
  expect(createZeroCostDetails(cart).enabled).toBe(isPaid);
});
