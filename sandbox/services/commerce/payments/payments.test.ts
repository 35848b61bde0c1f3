import type { ConceptKey } from '@/config/settings';
import type { CartResponse } from '@/features/basket/state/cartResponse';
import { sandbox } from '../../../app';
import { changeQuantityBy } from '../../../business/basket';
import { findCart, sandboxData } from '../../../sandboxData';
import { startScenario } from '../../../scenarios';
import { createTestShopper } from '../testShopper';

/** Completes the shipping step of the checkout. If the order includes furniture, chooses the first available day. */
async function proceedToPayment(concept: ConceptKey) {
  const shopper = createTestShopper(concept);
  const { shippingAddress } = await shopper.requestCart('/shippingDetails');
  const [{ id, postalCode }] = shippingAddress;
  const slotsResponse = await shopper.requestCart(`/region/areas/slots?area=${postalCode}`);
  const [firstDay] = slotsResponse.deliverySlots?.[0].deliverySlots ?? [];
  const day = firstDay && new Date(firstDay.date);
  const date = day && [day.getDate(), day.getMonth() + 1, day.getFullYear()].join('-');
  const slots = firstDay && { slots: [{ ...firstDay.slots[0], date }] };
  const bill = await shopper.requestCart('/billingDetails', { id, postalCode, ...slots });
  const pay = (body: object = {}) =>
    shopper.request('/users/current/preparePaymentTransactionRequest', { cartId: shopper.cartId, ...body });
  const selectMode = (payMode: string) =>
    shopper.requestCart('/changePayMode', new URLSearchParams({ payMode }));
  const confirm = (transactionId: string) =>
    shopper.request('/payments/processConfirmedPayment', new URLSearchParams({ transactionId }));
  return { ...shopper, bill, pay, selectMode, confirm };
}

test.each<[string, ConceptKey]>([
  ['basket-vouchers', 'torvo'],
  ['payment-van', 'nesterra'],
  ['basket-reward-points', 'pemmi'],
])(
  'scenario "%s": all pages show the same total and delivery date for an order',
  async (scenario, concept) => {
    startScenario(scenario);
    const { requestCart, selectMode, pay, confirm, loadPage, request } = await proceedToPayment(concept);
    const { cart } = await selectMode('COD_PAYMENT_MODE');
    expect(cart.paymentCost.value).toBe(39);
    const { transaction } = await pay();
    const cartNotFound = { errors: [{ message: 'Cart not found.' }] };
    expect([await requestCart(''), await pay()]).toMatchObject([cartNotFound, cartNotFound]);
    expect(await request('/users/current/carts', {})).not.toHaveProperty('code', cart.code);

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
    const { deliveryEstimate } = await request('/users/current/uberHome/uberHomeActiveOrder');
    for (const { product, deliveryEstimateTatData: checkout } of cart.entries) {
      const day = product.conceptDelivery
        ? zelvoConfirmedDeliverySlot[0].value.deliverySlotdate
        : checkout.tatDeliveryEstimatedDateMessage;
      expect(deliveryEstimate).toContain(day);
    }
    const orderPage = await loadPage(`/my-account/order/${transaction.code}`);
    expect(orderPage).toContain(`Arriving ${deliveryEstimate}<`);
    expect(orderPage).toContain(`<dd class="total">₹${cart.totalPrice.value.toLocaleString('en-IN')}<`);
    expect(orderPage).toContain('Gulmohar Residency');
  },
);

test('an order fails if no payment mode is selected, or if a product has sold out', async () => {
  const problem = (statusCode: string) => ({ cartValidationResponse: { globalErrors: [{ statusCode }] } });
  startScenario('basket-products');
  expect(await (await proceedToPayment('torvo')).pay()).toMatchObject(problem('cart.paymentmode.missing'));
  startScenario('payment-sold-out');
  const { selectMode, pay, requestCart } = await proceedToPayment('torvo');
  await selectMode('COD_PAYMENT_MODE');
  expect(await pay()).toMatchObject({
    cartValidationResponse: { cartEntryErrors: [{ value: { statusCode: 'product.outofstock.error.msg' } }] },
  });
  expect(await requestCart('')).toHaveProperty('totalItems');
});

test.each([
  ['payment-only-delivery', 39],
  ['payment-kept-mode', 39],
  ['payment-only-pay-later', 0],
])(
  'scenario "%s": the bill includes a fee of ₹%i for the preselected payment mode',
  async (scenario, value) => {
    startScenario(scenario);
    expect((await proceedToPayment('torvo')).bill.cart).toMatchObject({ paymentCost: { value } });
  },
);

test('an order needs no payment mode if a gift card covers the total', async () => {
  startScenario('payment-nothing-left');
  const { bill, pay, confirm } = await proceedToPayment('auralis');
  expect(bill.cart).toMatchObject({ totalPrice: { value: 0 }, paymentMode: { code: 'ZERO_COST' } });
  const { transaction } = await pay();
  expect(await confirm(transaction.code)).toMatchObject({ order: { totalPrice: { value: 0 } } });
});

/** Approves a payment on the bank's page, and returns the status of the response. */
const approveAtBank = async ({ txnid = '', amount = '', auth_txn_url = '' }, isResponseLost = false) => {
  const page = `${auth_txn_url.replace('https:/', '')}?${new URLSearchParams({ txnid, amount })}`;
  const body = new URLSearchParams({ isResponseLost: String(isResponseLost) });
  return (await sandbox.request(page, { method: 'POST', body })).status;
};

describe('payments at the bank', () => {
  const card = { subscriptionId: '', paymentMode: 'DEBIT_CARD', cardType: 'visa' };
  const ordersToday = () => sandboxData.shoppers[0]?.orders.filter(({ daysAgo }) => !daysAgo) ?? [];
  beforeEach(() => startScenario('basket-vouchers'));

  test.each([
    ['the first response arrives', false, 200],
    ['the first response is lost', true, 502],
  ])('approving a payment twice places only one order when %s', async (_, isResponseLost, status) => {
    const { requestCart, pay, confirm } = await proceedToPayment('auralis');
    const { totalPrice } = await requestCart('');
    const { transaction, kvnPayuData } = await pay(card);
    expect(kvnPayuData.amount).toBe(totalPrice.value.toFixed(2));
    expect(await confirm(transaction.code)).toHaveProperty('errors');
    expect(await requestCart('')).toHaveProperty('totalItems');

    expect(await approveAtBank(kvnPayuData, isResponseLost)).toBe(status);
    expect(await approveAtBank(kvnPayuData)).toBe(200);
    expect(ordersToday()).toHaveLength(1);
    expect(await requestCart('')).toHaveProperty('errors');
    expect(await confirm(transaction.code)).toMatchObject({ order: { totalPrice } });
  });

  test('the bank refuses a payment if the cart has changed, or its order has already been placed', async () => {
    const { request, selectMode, pay } = await proceedToPayment('auralis');
    const { kvnPayuData } = await pay(card);
    const cart = findCart('auralis', { owner: sandboxData.shoppers[0] });
    if (cart?.entries[0]) changeQuantityBy(cart, cart.entries[0].code, -1);
    expect(await approveAtBank(kvnPayuData)).toBe(409);
    const secondPayment = await pay(card);
    await selectMode('COD_PAYMENT_MODE');
    await pay();
    expect(await approveAtBank(secondPayment.kvnPayuData)).toBe(409);
    expect(ordersToday()).toMatchObject([{ payMode: 'COD_PAYMENT_MODE' }]);
    expect(await request('/users/current/carts', {})).toHaveProperty('code');
  });
});

describe('discounts and partial payments', () => {
  const getTotals = ({ totalPrice, originalTotalPrice, ...cart }: CartResponse) => [
    originalTotalPrice?.value,
    cart.bankOfferDiscount ?? 0,
    totalPrice?.value,
  ];

  test('a bank’s discount lowers the total until the cart is requested again', async () => {
    startScenario('basket-reward-points');
    const { request, requestCart, cartId, bill, pay, confirm } = await proceedToPayment('auralis');
    const [{ bankOfferInfo: offer, subscriptionId }] = bill.creditCardPaymentInfos;
    const apply = () => request(`/payu/payments/offers/applyOffer?cartId=${cartId}`, offer);
    const [total = 0] = getTotals(bill.cart);
    expect(getTotals(await apply())).toEqual([total, 750, total - 750]);
    expect(getTotals(await requestCart(''))).toEqual([total, 0, total]);

    const paid = { subscriptionId, bankOfferDetails: offer };
    expect(await pay(paid)).toHaveProperty('cartValidationResponse');
    await apply();
    expect(await pay({ subscriptionId })).toHaveProperty('cartValidationResponse');
    const { kvnPayuData } = await pay(paid);
    expect(kvnPayuData.amount).toBe((total - 750).toFixed(2));
    expect(await approveAtBank(kvnPayuData)).toBe(200);
    expect(await confirm(kvnPayuData.txnid)).toMatchObject({ order: { totalPrice: { value: total - 750 } } });
  });

  test.each([
    [
      'a participating bank’s card gets a discount',
      '4111111111111111',
      5000,
      { status: 1, result: { offerDetail: { offerKey: 'BANYAN10', discount: 500 } } },
    ],
    [
      'a participating bank’s card gets no discount on a small amount',
      '4111111111111111',
      2000,
      { status: 0, result: { isValid: false } },
    ],
    [
      'another bank’s card gets no discount',
      '4000000000000002',
      5000,
      { status: 0, result: { isValid: false } },
    ],
  ])('%s', async (_, number, amount, response) => {
    const paymentDetail = { cardToken: Buffer.from(number).toString('base64url') };
    expect(
      await createTestShopper('torvo').request('/payu/payments/offers/validate', { amount, paymentDetail }),
    ).toMatchObject(response);
  });

  test('credit, points and gift cards lower the total, and are deducted when the order is placed', async () => {
    startScenario('basket-products');
    const { request, requestCart, cartId, bill, selectMode, pay } = await proceedToPayment('auralis');
    const total = bill.cart.totalPrice.value;
    const redeem = (redeemPoints: string) =>
      request(
        '/users/current/loyalty/redeemPoints',
        new URLSearchParams({ cartId: cartId ?? '', redeemPoints }),
      );
    const card = { cardNumber: '6003510000004821', pin: '123456' };
    expect(await requestCart('/selectWallet?walletSelected=true', {})).toMatchObject({
      totalPrice: { value: total - 350 },
    });
    expect((await redeem('250')).cart).toMatchObject({
      totalPrice: { value: total - 500 },
      loyaltyInfo: { currentRedeemedPoints: 250 },
    });
    expect(await redeem('99')).toHaveProperty('errors');
    expect(await redeem('all')).toHaveProperty('errors');
    const applied = await requestCart('/gift-card/apply', card);
    expect(applied).toMatchObject({ totalPrice: { value: total - 1000 } });
    expect(await requestCart('/gift-card/apply', card)).toMatchObject({
      errors: [{ message: 'kvn.giftcard.already.applied' }],
    });
    const [{ id }] = applied.appliedGiftCards.giftCards;
    expect(await requestCart(`/gift-card/remove?giftCardPId=${id}`, {})).toMatchObject({
      totalPrice: { value: total - 500 },
    });

    await selectMode('COD_PAYMENT_MODE');
    await pay();
    expect(sandboxData.shoppers[0]).toMatchObject({ credit: 0, loyalty: { points: 990 + 92 } });
  });

  test('a "pay later" order needs no approval if the shopper has used the company before', async () => {
    startScenario('basket-near-free-delivery');
    const payWith = async (bnplMerchant: string) => {
      const { pay, requestCart } = await proceedToPayment('torvo');
      const { kvnPayuData } = await pay({ bnplMerchant, bnplPhoneNumber: '9876543210' });
      return { kvnPayuData, isPlaced: 'errors' in (await requestCart('')) };
    };
    expect(await payWith('SIMPL')).toMatchObject({
      isPlaced: false,
      kvnPayuData: { acsTemplate: expect.any(String) },
    });
    expect(await payWith('LAZYPAY')).toMatchObject({
      isPlaced: true,
      kvnPayuData: { amount: expect.any(String) },
    });
  });
});
