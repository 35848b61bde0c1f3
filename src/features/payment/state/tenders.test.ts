import type { CartAnswer } from '@/features/basket/state/cartAnswer';
import { getCartDataFromResponse } from '@/features/checkout/state/cart';
import { getZeroCostStateDetails } from './tenders';

interface Tenders {
  vouchers?: number;
  credit?: number;
  giftCards?: number;
  points?: number;
  shipping?: number;
}
const cartPaidBy = ({ vouchers, credit, giftCards, points, shipping }: Tenders): CartAnswer => ({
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

test.each<[string, Tenders, string[]]>([
  ['vouchers', { vouchers: 1000 }, []],
  ['credit', { credit: 1000 }, ['credit']],
  ['vouchers and credit, to the paisa', { vouchers: 400.1, credit: 599.9 }, ['credit']],
  ['credit that leaves the delivery to pay', { credit: 1000, shipping: 49 }, ['credit', 'gift cards']],
  ['gift cards', { giftCards: 1000 }, ['credit', 'gift cards']],
  [
    'gift cards and points',
    { giftCards: 700, points: 300, shipping: 49 },
    ['credit', 'gift cards', 'points'],
  ],
  ['points', { points: 1000 }, ['credit', 'gift cards', 'points']],
  ['less than it costs', { vouchers: 200 }, []],
])('an order paid by %s', (_, tenders, open) => {
  const details = getZeroCostStateDetails(getCartDataFromResponse(cartPaidBy(tenders)));
  expect(details).toEqual({
    enabled: true,
    enableMyCreditsSection: open.includes('credit'),
    enableGiftCardSection: open.includes('gift cards'),
    enableKvzPointsSection: open.includes('points'),
  });
});

test.each([
  [1, undefined, false],
  [1, 'ZERO_COST', true],
  [0, 'UPI', true],
])('₹%d left, with payment mode %s', (value, code, isPaid) => {
  const cart = getCartDataFromResponse({ totalPrice: { value }, paymentMode: { code } });
  expect(getZeroCostStateDetails(cart).enabled).toBe(isPaid);
});
