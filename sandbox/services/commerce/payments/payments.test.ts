import type { ConceptKey } from '@/config/settings';
import { sandbox } from '../../../app';
import { change } from '../../../business/basket';
import { startFrom } from '../../../scenarios';
import { findCart, world } from '../../../world';
import { visit } from '../testVisit';

/** Through the shipping step, with the first day on which the van comes. */
async function toPayment(concept: ConceptKey) {
  const visitor = visit(concept);
  const { shippingAddress } = await visitor.ofCart('/shippingDetails');
  const [{ id, postalCode }] = shippingAddress;
  const offered = await visitor.ofCart(`/region/areas/slots?area=${postalCode}`);
  const [first] = offered.deliverySlots?.[0].deliverySlots ?? [];
  const day = first && new Date(first.date);
  const date = day && [day.getDate(), day.getMonth() + 1, day.getFullYear()].join('-');
  const slots = first && { slots: [{ ...first.slots[0], date }] };
  const bill = await visitor.ofCart('/billingDetails', { id, postalCode, ...slots });
  const pay = (body: object = {}) =>
    visitor.ask('/users/current/preparePaymentTransactionRequest', { cartId: visitor.code, ...body });
  const choose = (payMode: string) => visitor.ofCart('/changePayMode', new URLSearchParams({ payMode }));
  const confirm = (transactionId: string) =>
    visitor.ask('/payments/processConfirmedPayment', new URLSearchParams({ transactionId }));
  return { ...visitor, bill, pay, choose, confirm };
}

test.each<[string, ConceptKey]>([
  ['basket-vouchers', 'torvo'],
  ['payment-van', 'nesterra'],
  ['basket-reward-points', 'pemmi'],
])('%s, paid on delivery, becomes one order that says the same everywhere', async (scenario, concept) => {
  startFrom(scenario);
  const { ofCart, choose, pay, confirm, page, ask } = await toPayment(concept);
  const { cart } = await choose('COD_PAYMENT_MODE');
  expect(cart.paymentCost.value).toBe(39);
  const { transaction } = await pay();
  const gone = { errors: [{ message: 'Cart not found.' }] };
  expect([await ofCart(''), await pay()]).toMatchObject([gone, gone]);
  expect(await ask('/users/current/carts', {})).not.toHaveProperty('code', cart.code);

  const { order, zelvoConfirmedDeliverySlot } = await confirm(transaction.code);
  expect(zelvoConfirmedDeliverySlot !== undefined).toBe(scenario === 'payment-van');
  expect(order).toMatchObject({
    totalPrice: cart.totalPrice,
    totalItems: cart.totalItems,
    appliedVouchers: cart.appliedVouchersInfo.map(({ voucherCode }: { voucherCode: string }) => ({
      voucherCode,
    })),
    deliveryAddress: { firstName: 'Asha', town: 'Bengaluru' },
  });
  const shown = await page(`/my-account/order/${transaction.code}`);
  expect(shown).toContain(`<dd class="total">₹${cart.totalPrice.value.toLocaleString('en-IN')}<`);
  expect(shown).toContain('Gulmohar Residency');
});

test('an order is refused without a way to pay, and when something came in between', async () => {
  const problem = (statusCode: string) => ({ cartValidationResponse: { globalErrors: [{ statusCode }] } });
  startFrom('basket-products');
  expect(await (await toPayment('torvo')).pay()).toMatchObject(problem('cart.paymentmode.missing'));
  startFrom('payment-sold-out');
  const { choose, pay, ofCart } = await toPayment('torvo');
  await choose('COD_PAYMENT_MODE');
  expect(await pay()).toMatchObject({
    cartValidationResponse: { cartEntryErrors: [{ value: { statusCode: 'product.outofstock.error.msg' } }] },
  });
  expect(await ofCart('')).toHaveProperty('totalItems');
});

test('what is paid for already needs no way to pay', async () => {
  startFrom('payment-nothing-left');
  const { bill, pay, confirm } = await toPayment('auralis');
  expect(bill.cart).toMatchObject({ totalPrice: { value: 0 }, paymentMode: { code: 'ZERO_COST' } });
  const { transaction } = await pay();
  expect(await confirm(transaction.code)).toMatchObject({ order: { totalPrice: { value: 0 } } });
});

describe('a payment by way of the bank', () => {
  const card = { subscriptionId: '', paymentMode: 'DEBIT_CARD', cardType: 'visa' };
  const answerOf = async ({ txnid = '', amount = '', auth_txn_url = '' }, line = '') => {
    const page = `${auth_txn_url.replace('https:/', '')}?${new URLSearchParams({ txnid, amount })}`;
    return (await sandbox.request(page, { method: 'POST', body: new URLSearchParams({ line }) })).status;
  };
  const ordersToday = () => world.shoppers[0]?.orders.filter(({ daysAgo }) => !daysAgo) ?? [];
  beforeEach(() => startFrom('basket-vouchers'));

  test.each([
    ['', 200],
    ['lose', 502],
  ])('makes one order, however often it is approved ("%s")', async (line, status) => {
    const { ofCart, pay, confirm } = await toPayment('auralis');
    const { totalPrice } = await ofCart('');
    const { transaction, kvnPayuData } = await pay(card);
    expect(kvnPayuData.amount).toBe(totalPrice.value.toFixed(2));
    expect(await confirm(transaction.code)).toHaveProperty('errors');
    expect(await ofCart('')).toHaveProperty('totalItems');

    expect(await answerOf(kvnPayuData, line)).toBe(status);
    expect(await answerOf(kvnPayuData)).toBe(200);
    expect(ordersToday()).toHaveLength(1);
    expect(await ofCart('')).toHaveProperty('errors');
    expect(await confirm(transaction.code)).toMatchObject({ order: { totalPrice } });
  });

  test('is refused once the basket has changed, or was ordered in another way', async () => {
    const { ask, choose, pay } = await toPayment('auralis');
    const { kvnPayuData } = await pay(card);
    const cart = findCart('auralis', { owner: world.shoppers[0] });
    if (cart?.entries[0]) change(cart, cart.entries[0].code, -1);
    expect(await answerOf(kvnPayuData)).toBe(409);
    const again = await pay(card);
    await choose('COD_PAYMENT_MODE');
    await pay();
    expect(await answerOf(again.kvnPayuData)).toBe(409);
    expect(ordersToday()).toMatchObject([{ payMode: 'COD_PAYMENT_MODE' }]);
    expect(await ask('/users/current/carts', {})).toHaveProperty('code');
  });
});
