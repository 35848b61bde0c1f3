import type { CartAnswer } from '@/features/basket/state/cartAnswer';
import { basketScenarios } from './baskets';
import { checkoutScenarios } from './checkoutScenarios';
import { startFrom } from './scenarios';
import { cartRecord } from './services/commerce/carts/record';
import { shops } from './shops';
import { makeCart, world } from './world';

const getRupees = (amount?: { value?: number }) => amount?.value ?? 0;

/** Returns the amounts in the rows of the price breakup. Missing charges count as 0. */
function getPriceBreakup({ entries = [], charges = {}, appliedVouchersInfo = [], ...cart }: CartAnswer) {
  const mrp = entries.reduce((sum, { basePrice, quantity = 0, promotionApplied, multiProductPromotion }) => {
    return sum + getRupees(basePrice) * (promotionApplied || multiProductPromotion ? 1 : quantity);
  }, 0);
  const vouchers = appliedVouchersInfo.filter(
    ({ type, membershipVoucher }) => type !== 'KVNMyCreditVoucher' && !membershipVoucher,
  );
  const { furnitureCharge = 0, shippingCharge = 0, convenienceFee = 0 } = charges;
  return [
    mrp,
    -getRupees(cart.loyaltyDiscount),
    -getRupees(cart.promotionalDiscounts),
    ...vouchers.map(({ appliedValue }) => -getRupees(appliedValue)),
    -(cart.membershipTotalSavings ?? 0),
    -getRupees(cart.totalWalletRedeemAmount),
    -getRupees(cart.totalGiftCardDiscount),
    getRupees(cart.paymentCost),
    furnitureCharge,
    shippingCharge,
    convenienceFee,
  ];
}

test.each(Object.keys({ ...basketScenarios, ...checkoutScenarios }))(
  'scenario %s: the price breakup adds up to the total, for guest, member and employee',
  (name) => {
    startFrom(name);
    makeCart('torvo');
    makeCart('nesterra');
    for (const cart of world.carts) {
      const record = cartRecord(cart);
      const cartName = `${cart.concept}, ${cart.owner?.firstName ?? 'guest'}`;
      const sum = getPriceBreakup(record).reduce((total, amount) => total + amount, 0);
      expect([cartName, sum.toFixed(2)]).toEqual([cartName, getRupees(record.totalPrice).toFixed(2)]);
    }
  },
);

test.each(Object.keys(shops))(
  'in %s, two pieces of a style form a combo, and a third gets its own row',
  (concept) => {
    startFrom('basket-combo');
    const cart = world.carts.find((cart) => cart.concept === concept);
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
