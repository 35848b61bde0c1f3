/** What a shopper does with their basket in a store, seen where they and the services see it. */
import { BUILD_CONCEPT } from 'build:concept';
import { waitFor } from '@testing-library/react-native';
import { SESSION } from '@/config/actionTypes';
import type { CartItem } from '@/features/basket/state/cartItems';
import type { RootState } from '@/shell/store/reducers';
import { fault, freshStart, received, remember, startApp } from '../../../../jest/app';
import { inStock } from '../../../../jest/basket';
import { fillInstoreBasket, standAt, store, storeWithTills } from '../../../../jest/instore';
import { stored } from '../../../../jest/storage';
import { change } from '../../../../sandbox/business/basket';
import { storesOf } from '../../../../sandbox/business/delivery';
import { barcodeOf } from '../../../../sandbox/catalogue/barcodes';
import { carryBags } from '../../../../sandbox/catalogue/unlisted';
import { issueTokens } from '../../../../sandbox/tokens';
import { findCart, makeCart, world } from '../../../../sandbox/world';
import { INSTORE_ADD_TO_BASKET, INSTORE_ENTRY_COUNT, INSTORE_GET_CART } from '../state/actionTypes';
import {
  applyCouponRequest,
  handleUserLocationCheck,
  instoreAddCarryBagToBasket,
  instoreBasketRemoveItem,
  instoreMoveToOnlineBasket,
  removeCouponRequest,
  verifyInstoreCartDetailsBeforeRedirectToPayment,
} from '../state/requests';
import { instoreItemSearch } from '../state/scanIntoCart';
import {
  getAppliedCouponCode,
  getInstoreBasketNotification,
  getInstoreBasketProcessingStatus,
  getInstorePriceBreakupRows,
  getLocationModalData,
  instoreCartEntries,
  instoreCartTotalPriceData,
  instoreCartTotalUnitCount,
} from '../state/selectors';

const [one = '', other = ''] = inStock;

beforeEach(freshStart);

/** The basket page, once it shows what the shopper has scanned. */
async function open(...things: (readonly [code: string, quantity: number])[]) {
  const cart = fillInstoreBasket(things);
  const app = startApp();
  await app.restored;
  const { store: app_, until } = app;
  app_.dispatch(handleUserLocationCheck());
  await until(instoreCartTotalUnitCount);
  const state = app_.getState;
  const idle = () => until((now) => !getInstoreBasketProcessingStatus(now));
  const item = (at = 0) => instoreCartEntries(state())[at] as CartItem;
  const held = () => cart.entries.map(({ code, quantity }) => [code, quantity]);
  return { ...app, state, idle, item, held, cart };
}

const notice = (state: () => RootState) => getInstoreBasketNotification(state()).notifyMessage;

test('the break-up adds up to what is to pay', async () => {
  const { state } = await open([one, 2], [other, 1]);
  const amounts = getInstorePriceBreakupRows(state()).map(({ price }) => Number(price.replace(/[₹ ]/g, '')));
  expect(amounts.length).toBeGreaterThan(1);
  expect(amounts.reduce((sum, amount) => sum + amount)).toBe(instoreCartTotalPriceData(state()));
});

test('the row that is meant goes, also when the basket that is just being read numbers it anew', async () => {
  const { store: app, item, idle, cart } = await open([one, 1], [other, 1]);
  const second = item(1);
  cart.entries.shift();
  app.dispatch({ type: INSTORE_GET_CART.START, payload: {} });
  app.dispatch(instoreBasketRemoveItem(second));
  await idle();
  expect(cart.entries).toEqual([]);
});

test('what has gone already takes nothing else along', async () => {
  const { store: app, state, item, idle, cart } = await open([one, 1], [other, 1]);
  // The answer to its removal was lost.
  cart.entries.shift();
  app.dispatch(instoreBasketRemoveItem(item()));
  await idle();
  expect(cart.entries.map(({ code }) => code)).toEqual([other]);
  expect(instoreCartEntries(state())).toHaveLength(1);
});

test('a basket that cannot be read again stays on the page', async () => {
  const { store: app, state, until } = await open([one, 1]);
  await fault({ match: 'selfCheckout/cart', status: 500 });
  app.dispatch({ type: INSTORE_GET_CART.START, payload: {} });
  await until(() => notice(state));
  expect(instoreCartEntries(state())).toHaveLength(1);
});

const NO_STOCK = { status: 200, body: { statusCode: 'noStock' } };

test.each<[string, typeof instoreBasketRemoveItem, (() => unknown) | undefined, string, number, number]>([
  ['taken out', instoreBasketRemoveItem, undefined, 'We have removed one item from your cart.', 1, 0],
  [
    'taken out, though the answer gets lost',
    instoreBasketRemoveItem,
    () => fault({ match: 'updateQuantity', drop: 'after' }),
    'We have removed one item from your cart.',
    1,
    0,
  ],
  [
    'not taken out, for the request gets lost',
    instoreBasketRemoveItem,
    () => fault({ match: 'updateQuantity', drop: 'before' }),
    'Remove Item request failed. Try again later.',
    2,
    0,
  ],
  ['moved', instoreMoveToOnlineBasket, undefined, 'We have moved one item to your online basket.', 1, 1],
  [
    'moved, though the answer gets lost',
    instoreMoveToOnlineBasket,
    () => fault({ match: '/entries', drop: 'after' }),
    'We have moved one item to your online basket.',
    1,
    1,
  ],
  [
    'not moved, for the online basket refuses it in a good answer',
    instoreMoveToOnlineBasket,
    () => fault({ match: '/entries', ...NO_STOCK }),
    'Move to online basket request failed. Try again later.',
    2,
    0,
  ],
  [
    'moved, though the store keeps it for a moment',
    instoreMoveToOnlineBasket,
    () => fault({ match: 'updateQuantity', status: 500 }),
    'We have moved one item to your online basket.',
    1,
    1,
  ],
])('an item is %s; a second tap does nothing', async (_, change, happens, words, inStore, online) => {
  const { store: app, state, item, idle, cart } = await open([one, 1], [other, 1]);
  await happens?.();
  const first = item();
  app.dispatch(change(first));
  app.dispatch(change(first));
  await idle();
  expect(notice(state)).toBe(words);
  expect(cart.entries).toHaveLength(inStore);
  expect(instoreCartEntries(state())).toHaveLength(inStore);
  const onlineCart = findCart(BUILD_CONCEPT, { owner: cart.owner });
  expect(onlineCart?.entries ?? []).toHaveLength(online);
});

test.each([
  ['the online basket', instoreMoveToOnlineBasket, '/entries'],
  ['the store, after a move', instoreMoveToOnlineBasket, 'updateQuantity'],
  ['the store', instoreBasketRemoveItem, 'updateQuantity'],
  ['the store that is looked for', verifyInstoreCartDetailsBeforeRedirectToPayment, 'getStore'],
])('the basket is free again when no answer ever comes from %s', async (_, ask, match) => {
  const { store: app, state, item } = await open([one, 1]);
  await fault({ match, delayMs: 1e9 });
  jest.useFakeTimers();
  app.dispatch(ask(item()));
  await jest.advanceTimersByTimeAsync(1000);
  expect(getInstoreBasketProcessingStatus(state())).toBe(true);
  await jest.advanceTimersByTimeAsync(60_000);
  jest.useRealTimers();
  expect(getInstoreBasketProcessingStatus(state())).toBe(false);
});

describe('a coupon', () => {
  const CODE = 'treat200';
  async function withCart() {
    const app = await open([one, 5]);
    const answered = (read: (state: RootState) => { fetched: boolean }) =>
      app.until((now) => read(now).fetched);
    const send = async ({ init, start, read }: typeof applyCouponRequest, couponCode: string) => {
      app.store.dispatch(init());
      app.store.dispatch(start({ couponCode }));
      await answered(read);
      return read(app.state()).error;
    };
    return { ...app, send };
  }

  test.each(['not lost', 'lost'])(
    'comes off the total, and can be taken off again (answers %s)',
    async (line) => {
      const { send, state } = await withCart();
      const total = instoreCartTotalPriceData(state());
      if (line === 'lost') await fault({ match: 'Coupon', drop: 'after', times: 2 });
      expect(await send(applyCouponRequest, CODE)).toBe(false);
      expect(getAppliedCouponCode(state())).toBe('TREAT200');
      expect(instoreCartTotalPriceData(state())).toBe(total - 200);
      expect(await send(removeCouponRequest, 'TREAT200')).toBe(false);
      expect(instoreCartTotalPriceData(state())).toBe(total);
    },
  );

  test('that does not exist stays refused until the next try', async () => {
    const { send, state, store: app } = await withCart();
    expect(await send(applyCouponRequest, 'a & b')).toMatchObject({ status: 400 });
    expect(await received('couponCode=a%20%26%20b')).toHaveLength(1);
    app.dispatch(applyCouponRequest.init());
    expect(applyCouponRequest.read(state()).error).toBe(false);
  });
});

describe('on the way to the payment', () => {
  const [bag] = carryBags.filter(({ concept }) => concept === BUILD_CONCEPT);
  const { code: itemID = '', price = 0 } = bag ?? {};

  test('the bags that the shopper chose are in the sum', async () => {
    const { store: app, state, idle, held } = await open([one, 1]);
    const total = instoreCartTotalPriceData(state());
    app.dispatch(instoreAddCarryBagToBasket({ items: [{ itemID, quantity: 2 }] }));
    await idle();
    expect(held()).toEqual([
      [one, 1],
      [itemID, 2],
    ]);
    expect(instoreCartTotalPriceData(state())).toBe(total + 2 * price);
    expect(notice(state)).toBeUndefined();
  });

  test('bags that are sent again after a lost answer are there once', async () => {
    const { store: app, idle, held } = await open([one, 1]);
    const add = () => app.dispatch(instoreAddCarryBagToBasket({ items: [{ itemID, quantity: 2 }] }));
    // The basket can be read before, but not afterwards.
    await fault({ match: 'selfCheckout/cart' });
    await fault({ match: 'carryBags', drop: 'after' });
    await fault({ match: 'selfCheckout/cart', drop: 'before' });
    add();
    await idle();
    expect(notice(app.getState)).toBe('Oops! something went wrong! Please try again later.');
    add();
    await idle();
    expect(held()).toEqual([
      [one, 1],
      [itemID, 2],
    ]);
  });

  test('whoever has walked on to another store sees their basket there first', async () => {
    const { store: app, until, cart } = await open([one, 1]);
    const next = storesOf(BUILD_CONCEPT)[2];
    change(makeCart(BUILD_CONCEPT, cart.owner, next?.code), other, 3);
    standAt(next);
    app.dispatch(verifyInstoreCartDetailsBeforeRedirectToPayment());
    await until((now) => instoreCartTotalUnitCount(now) === 3);
    // The bill would be asked for before this.
    app.dispatch({ type: INSTORE_ENTRY_COUNT.START, payload: {} });
    await until(({ selfCheckoutReducer }) => selfCheckoutReducer.entryCountDetails.data.totalUnitCount === 3);
    expect(await received('billingDetails')).toEqual([]);
  });

  test.each<[string, () => unknown, string | undefined, string | null]>([
    [
      'what has sold out meanwhile',
      () => world.soldOut.add(one),
      '<strong>Remove the out of stock products</strong> to checkout',
      null,
    ],
    [
      'a basket that cannot be read',
      () => fault({ match: 'selfCheckout/cart', status: 500 }),
      "Couldn't valdiate your cart. Please try again.",
      null,
    ],
    [
      'a store that cannot be found',
      () => fault({ match: 'getStore', status: 500 }),
      "Couldn't valdiate your cart. Please try again.",
      null,
    ],
    ['the way home', () => standAt({ latitude: 20, longitude: 70 }), undefined, null],
    ['a store with tills only', () => standAt(storeWithTills), undefined, 'SHOW_INSTORE_NOT_AVAILABLE_MODAL'],
  ])('%s ends it', async (_, happens, words, modal) => {
    const { store: app, state, idle } = await open([one, 1]);
    await happens();
    app.dispatch(verifyInstoreCartDetailsBeforeRedirectToPayment());
    await idle();
    expect(notice(state)).toBe(words);
    expect(getLocationModalData(state()).type).toBe(modal);
    expect(await received('billingDetails')).toEqual([]);
  });
});

describe('a guest', () => {
  async function scan(...codes: string[]) {
    standAt(store);
    const app = startApp();
    await app.restored;
    const { store: app_, until } = app;
    app_.dispatch(handleUserLocationCheck());
    await until(({ selfCheckoutReducer }) => selfCheckoutReducer.isUserNearbyStore);
    for (const code of codes) app_.dispatch(instoreItemSearch({ barcode: barcodeOf(code) }));
    await until(
      ({ selfCheckoutReducer }) => selfCheckoutReducer.entryCountDetails.data.totalUnitCount === codes.length,
    );
    return app;
  }
  /** Of the whole cart. */
  const reading = () => `/${world.carts[0]?.guid}?`;
  const carts = () =>
    world.carts.map(({ inStore, owner, entries }) => [
      inStore,
      owner?.uid,
      entries.map(({ code, quantity }) => [code, quantity]),
    ]);

  test('has one basket in the store, which goes along when they sign in', async () => {
    const { store: app, until } = await scan(one, one, other);
    const things = expect.arrayContaining([
      [one, 2],
      [other, 1],
    ]);
    expect(carts()).toEqual([[store.code, undefined, things]]);

    const [shopper] = world.shoppers;
    remember({ loggedIn_access_token: issueTokens(shopper).access_token, _kvnemail: shopper?.uid });
    app.dispatch({ type: SESSION.STARTED });
    app.dispatch({ type: INSTORE_GET_CART.START, payload: {} });
    await waitFor(() => expect(carts()).toContainEqual([store.code, shopper?.uid, things]));
    await until((now) => instoreCartTotalUnitCount(now) === 3);
  });

  test('is told when their basket does not go along', async () => {
    const { store: app, until } = await scan(one);
    await fault({ match: 'cart/anonymous', status: 500 });
    remember({ loggedIn_access_token: issueTokens(world.shoppers[0]).access_token });
    app.dispatch({ type: SESSION.STARTED });
    await until(() => notice(app.getState));
    expect(notice(app.getState)).toBe('Your login request is successful. But could not refresh your cart.');
  });

  test.each([
    ['at once', 0],
    ['when it is scanned again', 1],
  ])('has a thing once, though the answer got lost: the basket tells, %s', async (_, lostReads) => {
    const { store: app, until } = await scan(one);
    await fault({ match: 'addToCart', drop: 'after' });
    await fault({ match: reading(), drop: 'before', times: lostReads });
    for (let tries = 0; tries <= lostReads; tries++) {
      app.dispatch({ type: INSTORE_ADD_TO_BASKET.INIT });
      app.dispatch({ type: INSTORE_ADD_TO_BASKET.START, payload: { productCode: other } });
      await until(({ instoreAddToBasketReducer }) => instoreAddToBasketReducer.fetched);
    }
    expect(app.getState().instoreAddToBasketReducer.error).toBe(false);
    expect(carts()).toEqual([
      [
        store.code,
        undefined,
        expect.arrayContaining([
          [one, 1],
          [other, 1],
        ]),
      ],
    ]);
  });

  test.each([
    ['the first', []],
    ['the second', [{ match: 'addToCart' }]],
  ])('has both things that are scanned at once, though the answer for %s got lost', async (_, before) => {
    const { store: app, until } = await scan(one);
    for (const answered of before) await fault(answered);
    await fault({ match: 'addToCart', drop: 'after' });
    for (let pieces = 0; pieces < 2; pieces++) app.dispatch(instoreItemSearch({ barcode: barcodeOf(other) }));
    await until(({ selfCheckoutReducer }) => selfCheckoutReducer.entryCountDetails.data.totalUnitCount === 3);
    expect(app.getState().instoreAddToBasketReducer.error).toBe(false);
  });

  test.each([
    ['neither', 'before', 'before'],
    ['the first', 'after', 'before'],
    ['the second', 'before', 'after'],
    ['each', 'after', 'after'],
  ] as const)(
    'has each thing once after two lost answers in a row, when %s had got through',
    async (_, first, second) => {
      const { store: app, until } = await scan(one);
      async function isAdded(productCode: string) {
        app.dispatch({ type: INSTORE_ADD_TO_BASKET.INIT });
        app.dispatch({ type: INSTORE_ADD_TO_BASKET.START, payload: { productCode } });
        await until(({ instoreAddToBasketReducer }) => instoreAddToBasketReducer.fetched);
        return !app.getState().instoreAddToBasketReducer.error;
      }
      const things = [one, other];
      for (const [at, drop] of [first, second].entries()) {
        await fault({ match: 'addToCart', drop });
        await fault({ match: reading(), drop: 'before' });
        expect(await isAdded(things[at] ?? '')).toBe(false);
      }
      for (const code of things) expect(await isAdded(code)).toBe(true);
      expect(carts()).toEqual([
        [
          store.code,
          undefined,
          [
            [one, 2],
            [other, 1],
          ],
        ],
      ]);
    },
  );

  test('leaves it behind in the next store', async () => {
    const { store: app, until } = await scan(one);
    expect(stored.has('_kvnubInstore')).toBe(true);
    standAt(storesOf(BUILD_CONCEPT)[2]);
    app.dispatch(handleUserLocationCheck());
    await until(({ selfCheckoutReducer }) => !selfCheckoutReducer.entryCountDetails.data.totalUnitCount);
    expect(stored.has('_kvnubInstore')).toBe(false);
  });

  const cartError = { status: 400, body: { errors: [{ type: 'CartError', reason: 'locked' }] } };
  test.each<[string, () => unknown, string[]]>([
    ['gets a new one when the services have given theirs up', () => world.carts.splice(0), [other]],
    ['keeps it when it fails for a moment', () => fault({ match: 'addToCart', ...cartError }), [one, other]],
  ])('%s', async (_, happens, codes) => {
    const { store: app } = await scan(one);
    await happens();
    app.dispatch(instoreItemSearch({ barcode: barcodeOf(other) }));
    const things = codes.map((code) => [code, 1]);
    await waitFor(() => expect(carts()).toEqual([[store.code, undefined, things]]));
  });
});
