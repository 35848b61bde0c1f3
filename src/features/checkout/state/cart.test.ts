/*
 * Feeds backend cart responses through the checkout's cart formatting and compares the resulting
 * state, price rows and totals with fixed expectations. The first two tests dispatch the formatted
 * data to a store state and read it back through selectors. The last one calls the formatter
 * directly, on a copy of the module loaded for another shop, because the shop decides how combos
 * and furniture are counted.
 */
import { getPriceBreakupRows, replaceCart } from '@/features/basket/state/cart';
import type { CartResponse } from '@/features/basket/state/cartResponse';
import { toFormattedCart } from '@/features/basket/state/formattedCart';
import { getStateAfter } from '../../../../jest/state';
import {
  getCartDataFromResponse,
  getCartWithoutProducts,
  getCheckoutCart,
  getCheckoutPriceRows,
  getMembershipSavingsSelector,
  updateCartDataAction,
} from './cart';

const createVoucher = (type: string, voucherCode: string, value: number, membershipVoucher = false) => ({
  type,
  voucherCode,
  membershipVoucher,
  appliedValue: { value },
});
const CART_RESPONSE: CartResponse = {
  code: '7',
  entries: [{ quantity: 3, basePrice: { value: 333.33 }, product: { code: '1' } }],
  loyaltyDiscount: { value: 10.1 },
  promotionalDiscounts: { value: 20.2 },
  membershipDiscounts: { value: 15 },
  membershipTotalSavings: 40,
  totalWalletRedeemAmount: { value: 50 },
  totalGiftCardDiscount: { value: 60 },
  paymentCost: { value: 29 },
  charges: { furnitureCharge: 499, shippingCharge: 0, convenienceFee: 9.5 },
  appliedVouchersInfo: [
    createVoucher('PromotionVoucher', 'SAVE', 100),
    createVoucher('PromotionVoucher', 'MEMBER', 25, true),
    createVoucher('KVNMyCreditVoucher', 'CREDIT', 200),
  ],
};

test('the price breakup has the same rows as in the basket, and the bank discount', () => {
  const bankOfferDiscount = 150;
  // The basket and the checkout are filled from the same response, and the bank discount is added
  // to the checkout's copy alone, so it is the one row that may differ.
  const state = getStateAfter(
    replaceCart(toFormattedCart(CART_RESPONSE)),
    updateCartDataAction(getCartDataFromResponse({ ...CART_RESPONSE, bankOfferDiscount })),
  );
  const rows = getCheckoutPriceRows(state);
  const bank = { label: 'Bank Discount', price: '- ₹150', textStatus: 'green' };
  expect(rows).toHaveLength(12);
  expect(rows.slice(7, 10).map(({ label }) => label)).toEqual([
    'COD charges',
    'Bank Discount',
    'Furniture & Large Items Shipping',
  ]);
  expect(rows).toContainEqual(bank);
  expect(rows.filter(({ label }) => label !== bank.label)).toEqual(getPriceBreakupRows(state));
  // ₹15 is the membership discount, and ₹25 comes from MEMBER, the one voucher flagged as a
  // membership voucher.
  expect(getMembershipSavingsSelector(state).map(({ price }) => price)).toEqual(['₹15', '₹25']);
});

test('if a response only contains amounts, the products stay, but old vouchers are removed', () => {
  const before = getStateAfter(updateCartDataAction(getCartDataFromResponse(CART_RESPONSE)));
  expect(getCheckoutCart(before).appliedVouchers).toEqual([
    { voucherCode: 'SAVE', value: 100 },
    { voucherCode: 'MEMBER', value: 25 },
    { voucherCode: 'CREDIT', value: 200 },
  ]);
  // Updates are merged into the cart field by field. The second one has no `entries` key, so the
  // products survive, but it does carry an empty voucher list, which overwrites the three old
  // vouchers.
  const after = getStateAfter(
    updateCartDataAction(getCartDataFromResponse(CART_RESPONSE)),
    updateCartDataAction(getCartWithoutProducts({ code: '7', totalPrice: { value: 999.99 } })),
  );
  expect(getCheckoutCart(after)).toMatchObject({
    entries: CART_RESPONSE.entries,
    totalMrp: 999.99,
    totalPrice: 999.99,
    appliedVouchers: [],
    voucherDiscount: 0,
  });
});

test.each([
  ['its own price in Torvo, which delivers no furniture', 'torvo', 2000 + 300, []],
  [
    'the sum of its products in Nesterra, which delivers furniture',
    'nesterra',
    1200 + 1000 + 300,
    [{ images: { product: 'sofa.jpg' }, title: 'Sofa', qty: 1 }],
  ],
])('the full price of a combo is %s', (_, concept, totalMrp, zelvoItemsList) => {
  // The furniture flag is computed once, when its module loads. The registry must therefore be
  // emptied and the concept mocked before `require` runs; the copy imported at the top would keep
  // its own shop.
  jest.resetModules();
  jest.doMock('build:concept', () => ({ BUILD_CONCEPT: concept }));
  const cart: typeof import('./cart') = require('./cart');
  const sofa = {
    name: 'Sofa',
    conceptDelivery: true,
    images: [{ format: 'basketProduct', url: 'sofa.jpg' }],
  };
  // The combo costs 2000 itself but its parts cost 2200, so with three cups at 100 the totals are
  // 2300 or 2500.
  const entries = [
    {
      multiProductPromotion: true,
      basePrice: { value: 2000 },
      entries: [
        { quantity: 1, basePrice: { value: 1200 }, product: sofa },
        { quantity: 1, basePrice: { value: 1000 }, product: { name: 'Lamp' } },
      ],
    },
    { quantity: 3, basePrice: { value: 100 }, product: { name: 'Cup' } },
  ];
  expect(cart.getCartDataFromResponse({ entries })).toMatchObject({ totalMrp, zelvoItemsList });
});
