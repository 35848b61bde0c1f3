import type { CartAnswer } from '@/features/basket/state/cartAnswer';
import { basketScenarios } from './baskets';
import { checkoutScenarios } from './checkoutScenarios';
import { startFrom } from './scenarios';
import { cartRecord } from './services/commerce/carts/record';
import { shops } from './shops';
import { makeCart, world } from './world';

const rupeesOf = (amount?: { value?: number }) => amount?.value ?? 0;

/** What the rows of the price break-up come to. A charge that is missing has none. */
function rowsOf({ entries = [], charges = {}, appliedVouchersInfo = [], ...cart }: CartAnswer) {
  const mrp = entries.reduce((sum, { basePrice, quantity = 0, promotionApplied, multiProductPromotion }) => {
    return sum + rupeesOf(basePrice) * (promotionApplied || multiProductPromotion ? 1 : quantity);
  }, 0);
  const vouchers = appliedVouchersInfo.filter(
    ({ type, membershipVoucher }) => type !== 'KVNMyCreditVoucher' && !membershipVoucher,
  );
  const { furnitureCharge = 0, shippingCharge = 0, convenienceFee = 0 } = charges;
  return [
    mrp,
    -rupeesOf(cart.loyaltyDiscount),
    -rupeesOf(cart.promotionalDiscounts),
    ...vouchers.map(({ appliedValue }) => -rupeesOf(appliedValue)),
    -(cart.membershipTotalSavings ?? 0),
    -rupeesOf(cart.totalWalletRedeemAmount),
    -rupeesOf(cart.totalGiftCardDiscount),
    rupeesOf(cart.paymentCost),
    furnitureCharge,
    shippingCharge,
    convenienceFee,
  ];
}

test.each(Object.keys({ ...basketScenarios, ...checkoutScenarios }))(
  '%s adds up for guest, member and employee',
  (name) => {
    startFrom(name);
    makeCart('torvo');
    makeCart('nesterra');
    for (const cart of world.carts) {
      const record = cartRecord(cart);
      const who = `${cart.concept}, ${cart.owner?.firstName ?? 'guest'}`;
      const sum = rowsOf(record).reduce((all, row) => all + row, 0);
      expect([who, sum.toFixed(2)]).toEqual([who, rupeesOf(record.totalPrice).toFixed(2)]);
    }
  },
);

test.each(Object.keys(shops))(
  'in %s two of a style are a combo, and a third stays alone in its entry',
  (concept) => {
    startFrom('basket-combo');
    const cart = world.carts.find((one) => one.concept === concept);
    const [combo, other, alone] = (cart && cartRecord(cart).entries) ?? [];
    expect(combo?.entries?.map(({ entryNumber, quantity }) => [entryNumber, quantity])).toEqual([
      [0, 1],
      [2, 1],
    ]);
    expect([other, alone].map((entry) => [entry?.entryNumber, entry?.quantity])).toEqual([
      [1, 1],
      [2, 1],
    ]);
  },
);
