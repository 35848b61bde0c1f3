import type { CartResponse } from '@/features/basket/state/cartResponse';
import { basketScenarios } from './basketScenarios';
import { checkoutScenarios } from './checkoutScenarios';
import { addCart, sandboxData } from './sandboxData';
import { startScenario } from './scenarios';
import { toCartRecord } from './services/commerce/carts/cartRecord';
import { shops } from './shops';

const getRupees = (amount?: { value?: number }) => amount?.value ?? 0;

/** Returns the amounts in the rows of the basket's price breakup. Missing charges count as 0. */
function getPriceBreakup({ entries = [], charges = {}, appliedVouchersInfo = [], ...cart }: CartResponse) {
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
  'in the scenario "%s", the rows of the price breakup add up to the total for every shopper',
  (name) => {
    startScenario(name);
    addCart('torvo');
    addCart('nesterra');
    for (const cart of sandboxData.carts) {
      const record = toCartRecord(cart);
      const cartName = `${cart.concept}, ${cart.owner?.firstName ?? 'guest'}`;
      const sum = getPriceBreakup(record).reduce((total, amount) => total + amount, 0);
      expect([cartName, sum.toFixed(2)]).toEqual([cartName, getRupees(record.totalPrice).toFixed(2)]);
    }
  },
);

test.each(Object.keys(shops))(
  'in %s, two pieces of the same style form a combo, and a third piece gets its own row',
  (concept) => {
    startScenario('basket-combo');
    const cart = sandboxData.carts.find((cart) => cart.concept === concept);
    const [combo, other, alone] = (cart && toCartRecord(cart).entries) ?? [];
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
