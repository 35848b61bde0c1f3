/** Checks that the shopper only pays for what their own page shows, even if another phone has changed the cart. */
import { getContentsSignature } from '@/features/basket/state/cartItems';
import { goToPaymentStep } from '@/features/checkout/state/billingRequest';
import { getCheckoutCart } from '@/features/checkout/state/cart';
import { arePaymentSectionsShown } from '@/features/checkout/state/page';
import { getCheckoutStep } from '@/features/checkout/state/steps';
import { getCurrentBankPage } from '@/platform/paymentGateway/openBankPage';
import { observableAlerts } from '@/services/alerts/alertManager';
import { fetchUrl } from '@/services/http';
import { wait } from '@/services/wait';
import { getReceivedRequests, resetAppAndSandbox, simulateFault, startApp } from '../../../../jest/app';
import { inStockCodes, signInWithBasket } from '../../../../jest/basket';
import { goToPayment, waitUntilLoaded } from '../../../../jest/payment';
import {
  clearOpenedPathAndMessage,
  getOpenedPath,
  getOpenedPathOrMessage,
} from '../../../../jest/visibleResult';
import { createLines } from '../../../../sandbox/business/basket';
import { applyGiftCard } from '../../../../sandbox/business/giftCards';
import { calculateOrderTotals } from '../../../../sandbox/business/orders';
import { findProduct } from '../../../../sandbox/catalogue';
import { GIFT_CARD_PIN } from '../../../../sandbox/giftCards';
import type { Cart } from '../../../../sandbox/sandboxData';
import { applySavedCardOfferAction } from '../state/bankOffers';
import {
  type PaymentData,
  type PaymentMethod,
  updatePaymentDetailsStateAction,
} from '../state/paymentDetails';
import { selectPaymentMethodAction } from '../state/paymentMethods';
import { getAppliedBankOfferDetails, getSelectedPaymentMethodSelector } from '../state/selectors';
import { createOrderAction } from '../state/transactionRequest';

const isPriceHighEnoughForOffer = (code: string) =>
  2 * (createLines([{ code, quantity: 1 }])[0]?.total ?? 0) > 1500;

/**
 * Two sizes of the same product, with the same price. Two pieces cost enough for a bank's offer, but not too much for
 * any payment method.
 */
const [size = '', otherSize = ''] =
  inStockCodes
    .map((code) => (findProduct(code)?.sizes ?? []).map((productSize) => productSize.code))
    .map((sizes) => sizes.filter((code) => inStockCodes.includes(code)))
    .find(([first = '', second]) => second && isPriceHighEnoughForOffer(first)) ?? [];

const CARD = '8796158328874';
const saved: PaymentData = {
  placeOrderType: 'CARD_PAYMENT',
  formData: { formType: 'SAVED_CARD', paymentInfoId: CARD, subscriptionId: CARD, ccvv: '739' },
};
const PAY_LATER = { payLaterType: 'LAZYPAY', payLaterMobileNumber: '9876543210', linkAndPay: true };

const METHODS: Readonly<Record<string, [method: PaymentMethod, paymentData?: PaymentData]>> = {
  'on delivery': ['COD_PAYMENT_MODE'],
  'by card': ['PAY_BY_CARD', saved],
  "with a bank's offer": ['PAY_BY_CARD', { ...saved, selectedSavedCardID: CARD }],
  'by UPI': ['UPI', { selectedUpiCode: 'asha@upi' }],
  'later, with a linked account': ['BNPL', { ...PAY_LATER, isLinked: true }],
  'with gift cards only': ['PAY_BY_CARD'],
};

const CHANGES: Readonly<Record<string, (cart: Cart) => void>> = {
  nothing: () => undefined,
  'the quantity': ({ entries: [entry] }) => {
    if (entry) entry.quantity = 3;
  },
  'the size': ({ entries: [entry] }) => {
    if (entry) entry.code = otherSize;
  },
  'the address': (cart) => {
    cart.address = cart.owner?.addresses.find(({ id }) => id !== cart.address?.id);
  },
  // Happens when the other phone opens the checkout.
  'the payment method': (cart) => Object.assign(cart, { payMode: undefined, bankOfferKey: undefined }),
};

async function openPayment(methodName: keyof typeof METHODS) {
  const cart = signInWithBasket([[size, 2]]);
  const { owner } = cart;
  if (!owner) throw new Error('The cart has no owner');
  Object.assign(owner, { orders: [], payLater: ['LAZYPAY'] });
  if (methodName === 'with gift cards only') applyGiftCard(cart, '6003510000004839', GIFT_CARD_PIN);
  const app = startApp();
  await goToPayment(app, cart);
  const { store, until } = app;
  const [method, paymentData] = METHODS[methodName] as (typeof METHODS)[string];
  /** Chooses the payment method, and returns the items and the total that the page then shows. */
  const choosePayment = async () => {
    if (getSelectedPaymentMethodSelector(store.getState()) !== method) {
      store.dispatch(selectPaymentMethodAction(method));
      await waitUntilLoaded();
    }
    if (paymentData?.selectedSavedCardID) {
      store.dispatch(applySavedCardOfferAction({ userSelectedSavedCardId: CARD }));
      await until((state) => getAppliedBankOfferDetails(state).offerKey);
      await waitUntilLoaded();
    }
    if (paymentData) store.dispatch(updatePaymentDetailsStateAction({ paymentData }));
    const { totalPrice, entries } = getCheckoutCart(store.getState());
    return [getContentsSignature(entries), totalPrice];
  };
  const pay = async () => {
    store.dispatch(createOrderAction());
    while (!getOpenedPathOrMessage() && !getCurrentBankPage()) await wait(5);
    const page = getCurrentBankPage();
    if (page) {
      await fetchUrl(page.address, { method: 'POST' });
      page.closeAndReport({ eventType: 'onPaymentSuccess' });
    }
    await waitUntilLoaded();
  };
  const getOrders = () =>
    owner.orders.map((order) => [
      order.entries.map(({ code, quantity }) => `${code}  ${quantity}`).join(),
      calculateOrderTotals(order).total,
    ]);
  return { ...app, cart, owner, choosePayment, pay, getOrders };
}

beforeEach(async () => {
  await resetAppAndSandbox();
  clearOpenedPathAndMessage();
});

const METHODS_AND_CHANGES = Object.keys(METHODS).flatMap((methodName) =>
  Object.keys(CHANGES).map((change) => [methodName, change] as const),
);

test.each(METHODS_AND_CHANGES)(
  'when paying %s after another phone has changed %s, only what the page shows is ordered',
  async (methodName, change) => {
    const { store, until, cart, owner, choosePayment, pay, getOrders } = await openPayment(methodName);
    const originalAddress = cart.address;
    const before = await choosePayment();
    CHANGES[change]?.(cart);
    await pay();
    const isHarmless =
      change === 'nothing' || (change === 'the payment method' && methodName !== 'on delivery');
    if (isHarmless) {
      expect(getOrders()).toEqual([before]);
      return;
    }
    expect([getOrders(), getOpenedPath()]).toEqual([[], undefined]);
    expect(await getReceivedRequests('preparePaymentTransactionRequest')).toEqual([]);

    if (change === 'the address') {
      expect(getOpenedPathOrMessage()).toContain('select your delivery address again');
      expect([getCheckoutStep(store.getState()), arePaymentSectionsShown(store.getState())]).toEqual([
        2,
        false,
      ]);
      store.dispatch(goToPaymentStep());
      await until(arePaymentSectionsShown);
      await waitUntilLoaded();
    }
    clearOpenedPathAndMessage();
    const now = await choosePayment();
    expect(now[0] === before[0]).toBe(change === 'the address' || change === 'the payment method');
    await pay();
    expect(getOrders()).toEqual([now]);
    expect(owner.orders[0]?.address).toEqual(originalAddress);
  },
);

test.each([400, 500])(
  "nothing is paid if the backend refuses the bank's offer before the payment with status %d",
  async (status) => {
    const { store, choosePayment, pay, getOrders } = await openPayment("with a bank's offer");
    const [, shown] = await choosePayment();
    await simulateFault({ match: 'applyOffer', status });
    await pay();
    expect(getOpenedPathOrMessage()).toContain('check the new total');
    expect(getCheckoutCart(store.getState()).totalPrice).toBeGreaterThan(Number(shown));
    expect(await getReceivedRequests('preparePaymentTransactionRequest')).toEqual([]);

    clearOpenedPathAndMessage();
    const now = await choosePayment();
    await pay();
    expect(getOrders()).toEqual([now]);
  },
);

test.each(['before', 'after'] as const)(
  "if the connection is lost %s the bank's offer is applied, the shopper can retry with the offer",
  async (drop) => {
    const { store, choosePayment, pay, getOrders } = await openPayment("with a bank's offer");
    const shown = await choosePayment();
    await simulateFault({ match: 'applyOffer', drop });
    await pay();
    expect(observableAlerts.get().currentAlert).toMatchObject({
      message: expect.stringContaining('Something went wrong'),
      buttons: [{ text: 'OK' }],
    });
    expect([getCheckoutCart(store.getState()).totalPrice, getOrders()]).toEqual([shown[1], []]);
    expect(getAppliedBankOfferDetails(store.getState()).offerKey).toBeTruthy();

    clearOpenedPathAndMessage();
    await choosePayment();
    await pay();
    expect(getOrders()).toEqual([shown]);
  },
);

test.each([
  ['has changed', {}],
  ['has changed and lost its payment method', { payMode: undefined }],
] as const)(
  "if the saved cards can't be loaded, the shopper still sees the message that the basket %s",
  async (_change, alsoChanged) => {
    const { cart, choosePayment, pay } = await openPayment('by card');
    await choosePayment();
    CHANGES['the quantity']?.(cart);
    Object.assign(cart, alsoChanged);
    await simulateFault({ match: 'refreshCard', status: 500, times: 9 });
    await pay();
    expect(await getReceivedRequests('refreshCard')).not.toHaveLength(0);
    expect(getOpenedPathOrMessage()).toContain('check the new total');
  },
);

test.each([
  ['missing', { totalItems: 1 }],
  ['empty', { totalItems: 1, totalPrice: {}, deliveryAddress: {}, entries: [{ quantity: 9 }] }],
  ['null', { totalItems: 1, totalPrice: null, deliveryAddress: null, entries: null }],
])('the cart counts as unchanged if the fields of its response are %s', async (_, body) => {
  const { choosePayment, pay, getOrders } = await openPayment('by UPI');
  const shown = await choosePayment();
  await simulateFault({ match: '/carts/cart-1?', status: 200, body });
  await pay();
  expect(getOrders()).toEqual([shown]);
});
