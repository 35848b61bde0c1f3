/** Two phones, one cart: what is ordered and charged is what stood on the page of the one that pays. */
import { contentOf } from '@/features/basket/state/cartItems';
import { fetchBillingDetailsForShippingAddressAction } from '@/features/checkout/state/billingRequest';
import { getCartData } from '@/features/checkout/state/cart';
import { getEnablePaymentSectionsStatus } from '@/features/checkout/state/page';
import { getUserCheckoutState } from '@/features/checkout/state/steps';
import { getShownPage } from '@/platform/paymentGateway/shownPage';
import { alertChannel } from '@/services/alerts/alertManager';
import { fetchFromHost } from '@/services/http';
import { wait } from '@/services/wait';
import { fault, freshStart, received, startApp } from '../../../../jest/app';
import { fillBasket, inStock } from '../../../../jest/basket';
import { answered, goToPayment } from '../../../../jest/payment';
import { forgetSeen, ledTo, seen } from '../../../../jest/seen';
import { linesOf } from '../../../../sandbox/business/basket';
import { applyGiftCard } from '../../../../sandbox/business/giftCards';
import { sumsOfOrder } from '../../../../sandbox/business/orders';
import { findProduct } from '../../../../sandbox/catalogue';
import { GIFT_CARD_PIN } from '../../../../sandbox/giftCards';
import type { Cart } from '../../../../sandbox/world';
import { applyBankOfferForSavedCardAction } from '../state/bankOffers';
import {
  type PaymentData,
  type PaymentMethod,
  updatePaymentDetailsStateAction,
} from '../state/paymentDetails';
import { requestForChangePaymentModeAction } from '../state/paymentMethods';
import { getAppliedBankOfferDetails, getSelectedPaymentMethodSelector } from '../state/selectors';
import { createOrderAction } from '../state/transactionRequest';

/** In two sizes at one price, dear enough for a bank's offer and cheap enough for every way to pay. */
const [size = '', otherSize = ''] =
  inStock
    .map((code) =>
      (findProduct(code)?.sizes ?? []).map((one) => one.code).filter((one) => inStock.includes(one)),
    )
    .find(
      ([first = '', second]) => second && 2 * (linesOf([{ code: first, quantity: 1 }])[0]?.total ?? 0) > 1500,
    ) ?? [];

const CARD = '8796158328874';
const saved: PaymentData = {
  placeOrderType: 'CARD_PAYMENT',
  formData: { formType: 'SAVED_CARD', paymentInfoId: CARD, subscriptionId: CARD, ccvv: '739' },
};
const LATER = { payLaterType: 'LAZYPAY', payLaterMobileNumber: '9876543210', linkAndPay: true };

const WAYS: Readonly<Record<string, [method: PaymentMethod, entered?: PaymentData]>> = {
  'at the door': ['COD_PAYMENT_MODE'],
  'by card': ['PAY_BY_CARD', saved],
  "with a bank's offer": ['PAY_BY_CARD', { ...saved, selectedSavedCardID: CARD }],
  'by UPI': ['UPI', { selectedUpiCode: 'asha@upi' }],
  'by a lender who knows them': ['BNPL', { ...LATER, isLinked: true }],
  'by gift cards alone': ['PAY_BY_CARD'],
};

const CHANGES: Readonly<Record<string, (cart: Cart) => void>> = {
  nothing: () => undefined,
  'how many there are': ({ entries: [entry] }) => {
    if (entry) entry.quantity = 3;
  },
  'the size': ({ entries: [entry] }) => {
    if (entry) entry.code = otherSize;
  },
  'the address': (cart) => {
    cart.address = cart.owner?.addresses.find(({ id }) => id !== cart.address?.id);
  },
  // The checkout begins anew there.
  'the way to pay': (cart) => Object.assign(cart, { payMode: undefined, bankOffer: undefined }),
};

async function openPayment(way: keyof typeof WAYS) {
  const cart = fillBasket([[size, 2]]);
  const { owner } = cart;
  if (!owner) throw new Error('Nobody shops here');
  Object.assign(owner, { orders: [], payLater: ['LAZYPAY'] });
  if (way === 'by gift cards alone') applyGiftCard(cart, '6003510000004839', GIFT_CARD_PIN);
  const app = startApp();
  await goToPayment(app, cart);
  const { store, until } = app;
  const [method, paymentData] = WAYS[way] as (typeof WAYS)[string];
  /** Gives what the page shows by then. */
  const enter = async () => {
    if (getSelectedPaymentMethodSelector(store.getState()) !== method) {
      store.dispatch(requestForChangePaymentModeAction(method));
      await answered();
    }
    if (paymentData?.selectedSavedCardID) {
      store.dispatch(applyBankOfferForSavedCardAction({ userSelectedSavedCardId: CARD }));
      await until((state) => getAppliedBankOfferDetails(state).offerKey);
      await answered();
    }
    if (paymentData) store.dispatch(updatePaymentDetailsStateAction({ paymentData }));
    const { totalPrice, entries } = getCartData(store.getState());
    return [contentOf(entries), totalPrice];
  };
  const pay = async () => {
    store.dispatch(createOrderAction());
    while (!seen() && !getShownPage()) await wait(5);
    const page = getShownPage();
    if (page) {
      await fetchFromHost(page.address, { method: 'POST' });
      page.tell({ eventType: 'onPaymentSuccess' });
    }
    await answered();
  };
  const ordered = () =>
    owner.orders.map((order) => [
      order.entries.map(({ code, quantity }) => `${code}  ${quantity}`).join(),
      sumsOfOrder(order).total,
    ]);
  return { ...app, cart, owner, enter, pay, ordered };
}

beforeEach(async () => {
  await freshStart();
  forgetSeen();
});

test.each(Object.keys(WAYS).flatMap((way) => Object.keys(CHANGES).map((change) => [way, change] as const)))(
  'paid %s, while the other phone changes %s',
  async (way, change) => {
    const { store, until, cart, owner, enter, pay, ordered } = await openPayment(way);
    const isSent = cart.address;
    const before = await enter();
    CHANGES[change]?.(cart);
    await pay();
    const isHarmless = change === 'nothing' || (change === 'the way to pay' && way !== 'at the door');
    if (isHarmless) {
      expect(ordered()).toEqual([before]);
      return;
    }
    expect([ordered(), ledTo()]).toEqual([[], undefined]);
    expect(await received('preparePaymentTransactionRequest')).toEqual([]);

    if (change === 'the address') {
      expect(seen()).toContain('select your delivery address again');
      expect([
        getUserCheckoutState(store.getState()),
        getEnablePaymentSectionsStatus(store.getState()),
      ]).toEqual([2, false]);
      store.dispatch(fetchBillingDetailsForShippingAddressAction());
      await until(getEnablePaymentSectionsStatus);
      await answered();
    }
    forgetSeen();
    const now = await enter();
    expect(now[0] === before[0]).toBe(change === 'the address' || change === 'the way to pay');
    await pay();
    expect(ordered()).toEqual([now]);
    expect(owner.orders[0]?.address).toEqual(isSent);
  },
);

test.each([400, 500])("nothing is paid when the bank's offer is answered with %d", async (status) => {
  const { store, enter, pay, ordered } = await openPayment("with a bank's offer");
  const [, shown] = await enter();
  await fault({ match: 'applyOffer', status });
  await pay();
  expect(seen()).toContain('check the new total');
  expect(getCartData(store.getState()).totalPrice).toBeGreaterThan(Number(shown));
  expect(await received('preparePaymentTransactionRequest')).toEqual([]);

  forgetSeen();
  const now = await enter();
  await pay();
  expect(ordered()).toEqual([now]);
});

test.each(['before', 'after'] as const)(
  "whoever loses the line %s the bank's offer is asked for keeps it, and pays what stands there with the next tap",
  async (drop) => {
    const { store, enter, pay, ordered } = await openPayment("with a bank's offer");
    const shown = await enter();
    await fault({ match: 'applyOffer', drop });
    await pay();
    expect(alertChannel.get().currentAlert).toMatchObject({
      message: expect.stringContaining('Something went wrong'),
      buttons: [{ text: 'OK' }],
    });
    expect([getCartData(store.getState()).totalPrice, ordered()]).toEqual([shown[1], []]);
    expect(getAppliedBankOfferDetails(store.getState()).offerKey).toBeTruthy();

    forgetSeen();
    await enter();
    await pay();
    expect(ordered()).toEqual([shown]);
  },
);

test.each([
  ['', {}],
  [', and lost its way to pay,', { payMode: undefined }],
] as const)(
  'that the basket has changed%s stays on the screen, though the saved cards can not be read just then',
  async (_also, alsoChanged) => {
    const { cart, enter, pay } = await openPayment('by card');
    await enter();
    CHANGES['how many there are']?.(cart);
    Object.assign(cart, alsoChanged);
    await fault({ match: 'refreshCard', status: 500, times: 9 });
    await pay();
    expect(await received('refreshCard')).not.toHaveLength(0);
    expect(seen()).toContain('check the new total');
  },
);

test.each([
  { totalItems: 1 },
  { totalItems: 1, totalPrice: {}, deliveryAddress: {}, entries: [{ quantity: 9 }] },
  { totalItems: 1, totalPrice: null, deliveryAddress: null, entries: null },
])('what the services leave out has not changed: %j', async (body) => {
  const { enter, pay, ordered } = await openPayment('by UPI');
  const shown = await enter();
  await fault({ match: '/carts/cart-1?', status: 200, body });
  await pay();
  expect(ordered()).toEqual([shown]);
});
