/** Whatever goes wrong between PAY NOW and the order: there is one order at most, and the shopper hears what is so. */
import { SESSION } from '@/config/actionTypes';
import { cartDetailsApi } from '@/features/basket/api/cart';
import { getCartEntries } from '@/features/basket/state/cart';
import { onBeforeBasketPageLoadAction } from '@/features/basket/state/requests';
import { getCartDataFromResponse, updateCartDataAction } from '@/features/checkout/state/cart';
import { alertChannel } from '@/services/alerts/alertManager';
import { Loader } from '@/services/alerts/loader';
import { navigationRef } from '@/services/navigation/navigation';
import { wait } from '@/services/wait';
import { fault, freshStart, received, remember, startApp } from '../../../../jest/app';
import { fillBasket, inStock } from '../../../../jest/basket';
import { stored } from '../../../../jest/storage';
import { clearFaults } from '../../../../sandbox/faults';
import { issueTokens } from '../../../../sandbox/tokens';
import { world } from '../../../../sandbox/world';
import { updatePaymentDetailsStateAction } from '../state/paymentDetails';
import { createOrderAction } from '../state/transactionRequest';

const [THING = ''] = inStock;
const PREPARE = 'preparePaymentTransactionRequest';
const CART = '/carts/cart-1?';
const FAILED = 'QP-SY-14';
const NOT_KNOWN = "We can't tell yet";
const CONFIRMATION = '/in/en/orderConfirmation/';
const ORDERS = '/in/en/my-account/orders';

jest.spyOn(navigationRef, 'isReady').mockReturnValue(true);
const moves = jest.spyOn(navigationRef, 'dispatch').mockReturnValue();

/** Where the shopper has been led, or what they read. */
function shown() {
  const [last] = moves.mock.lastCall ?? [];
  const params = (last as { payload?: { params?: { path?: string } } } | undefined)?.payload?.params;
  return params?.path ?? alertChannel.get().currentAlert?.message ?? 'nothing';
}

/** At the last step before the order. */
async function openPayment() {
  const cart = fillBasket([[THING, 2]]);
  const [shopper] = world.shoppers;
  if (!shopper) throw new Error('Nobody shops here');
  Object.assign(cart, { address: shopper.addresses[0], payMode: 'COD_PAYMENT_MODE' });
  shopper.orders = [];
  const app = startApp();
  await app.restored;
  const { access_token: token, refresh_token } = issueTokens(shopper);
  remember({ loggedIn_refresh_token: refresh_token });
  const answer = await cartDetailsApi({ cartId: cart.code }, { user: 'current', token });
  app.store.dispatch(updateCartDataAction(getCartDataFromResponse(answer)));
  app.store.dispatch(updatePaymentDetailsStateAction({ selectedPaymentMethod: 'COD_PAYMENT_MODE' }));
  return { ...app, shopper };
}

const ended = async () => {
  while (Loader.getLoadingState()) await wait(10);
};

beforeEach(async () => {
  await freshStart();
  moves.mockClear();
  alertChannel.set({ isAlertVisible: false, currentAlert: null, stripVisible: false, stripData: null });
});

const cutBefore = { match: PREPARE, drop: 'before' } as const;
const cutAfter = { match: PREPARE, drop: 'after' } as const;
const unreadable = { match: CART, drop: 'before', times: 99 } as const;
const oldToken = { match: PREPARE, status: 401, body: { errors: [{ type: 'InvalidTokenError' }] } };

/** The orders that stand by then, and what the shopper sees. */
test.each<[string, Parameters<typeof fault>[0][], number, string]>([
  ['nothing goes wrong', [], 1, CONFIRMATION],
  ['the answer is late', [{ match: PREPARE, delayMs: 300 }], 1, CONFIRMATION],
  ['the token is no longer valid', [oldToken], 1, CONFIRMATION],
  ['the services refuse it', [{ match: PREPARE, status: 500 }], 0, FAILED],
  ['the line is cut before the order', [cutBefore], 0, FAILED],
  ['the line is cut after the order', [cutAfter], 1, ORDERS],
  ['the line is cut twice after the order', [cutAfter, { ...unreadable, times: 1 }], 1, ORDERS],
  ['the line stays away before the order', [cutBefore, unreadable], 0, NOT_KNOWN],
  ['the line stays away after the order', [cutAfter, unreadable], 1, NOT_KNOWN],
])('paid at the door, when %s', async (_, faults, orders, expected) => {
  const { store, shopper } = await openPayment();
  for (const one of faults) await fault(one);
  const tapTwice = () => {
    store.dispatch(createOrderAction());
    store.dispatch(createOrderAction());
  };
  tapTwice();
  await ended();
  expect(shown()).toContain(expected);
  expect(shopper.orders).toHaveLength(orders);
  if (moves.mock.lastCall) return;

  // Still at the checkout, the shopper tries again.
  clearFaults();
  tapTwice();
  await ended();
  expect(shown()).toContain(orders ? ORDERS : CONFIRMATION);
  expect(shopper.orders).toHaveLength(1);
});

test('an app that was closed before the answer finds the order in the history, and says nothing', async () => {
  const { store, shopper } = await openPayment();
  await fault(cutAfter);
  await fault(unreadable);
  store.dispatch(createOrderAction());
  while (!shopper.orders.length) await wait(10);
  clearFaults();

  const next = startApp();
  await next.restored;
  next.store.dispatch(onBeforeBasketPageLoadAction({ showHideShimmer: true }));
  await next.until((state) => state.basket.showShimmer);
  await next.until((state) => !state.basket.showShimmer);
  expect(getCartEntries(next.store.getState())).toEqual([]);
  expect(shown()).toBe('nothing');
  await ended();
});

test('an order that is under way when the shopper signs out is placed, and the next one sees nothing of it', async () => {
  const { store, shopper } = await openPayment();
  await fault({ match: PREPARE, delayMs: 100 });
  store.dispatch(createOrderAction());
  while (!(await received(PREPARE)).length) await wait(10);
  store.dispatch({ type: SESSION.ENDED });
  expect(Loader.getLoadingState()).toBe(false);
  remember({ _kvnub: 'cart-2' });
  while (!shopper.orders.length) await wait(10);
  await wait(50);
  expect(shown()).toBe('nothing');
  expect(store.getState().thankYouPageReducer.data).toEqual({});
  expect(stored.get('_kvnub')).toBe('"cart-2"');
});
