import { waitFor } from '@testing-library/react-native';
import {
  getReceivedRequests,
  getSdkEvents,
  resetAppAndSandbox,
  setStoredValues,
  simulateFault,
  startApp,
} from '../../../../jest/app';
import { inStockCodes } from '../../../../jest/basket';
import {
  setShopperPosition,
  signInWithInstoreBasket,
  storeWithSelfCheckout,
  storeWithTills,
} from '../../../../jest/instore';
import { simulatedLocation } from '../../../../jest/location';
import { loadInstoreBasket, potentialPromotions, startStoreCheck } from '../state/requests';
import {
  getLocationModalData,
  instoreCartTotalUnitCount,
  isSelfCheckoutUnavailable,
  isShopperNearStore,
  isStoreCheckRunning,
} from '../state/selectors';
import { getCurrentStore, lastVisitedStore } from '../state/store';

beforeEach(async () => {
  await resetAppAndSandbox();
  setShopperPosition(storeWithSelfCheckout);
});

async function checkLocation(retryCount?: number) {
  const app = startApp();
  await app.restored;
  app.store.dispatch(startStoreCheck({ retryCount }));
  await app.until((state) => !isStoreCheckRunning(state));
  return app.store.getState;
}

test('a shopper in a store sees their basket there', async () => {
  signInWithInstoreBasket([[inStockCodes[0] ?? '', 2]]);
  const state = await checkLocation();
  await waitFor(() => expect(instoreCartTotalUnitCount(state())).toBe(2));
  expect(isShopperNearStore(state())).toBe(true);
  expect(getCurrentStore(state())?.storeCode).toBe(storeWithSelfCheckout.code);
});

test('the basket of the last visited store can be loaded before the basket page opens', async () => {
  signInWithInstoreBasket([[inStockCodes[0] ?? '', 2]]);
  setStoredValues({ _kvnInstoreCode: { id: storeWithSelfCheckout.code, until: Date.now() + 60000 } });
  const app = startApp();
  await app.restored;
  app.store.dispatch(loadInstoreBasket());
  await app.until(instoreCartTotalUnitCount);
  expect(instoreCartTotalUnitCount(app.store.getState())).toBe(2);
  expect(app.store.getState().selfCheckoutReducer.selfCheckoutUserState).toBe(1);
});

test.each<[string, () => unknown, object, boolean | null]>([
  [
    'far away from all stores',
    () => setShopperPosition({ latitude: 20, longitude: 70 }),
    { show: false },
    false,
  ],
  [
    'in a store without self-checkout',
    () => setShopperPosition(storeWithTills),
    { type: 'SHOW_INSTORE_NOT_AVAILABLE_MODAL' },
    null,
  ],
  [
    'without a location permission',
    () => {
      simulatedLocation.granted = false;
    },
    { type: 'SHOW_LOCATION_PEMISSION_MODAL' },
    null,
  ],
  [
    'with an unknown position',
    () => setShopperPosition(),
    { type: 'SHOW_LOCATION_FETCH_FAILED_MODAL', data: { retryCount: 2, error: { code: 2 } } },
    null,
  ],
  [
    'whose connection fails',
    () => simulateFault({ match: 'getStore', drop: 'before' }),
    { type: 'SHOW_LOCATION_FETCH_FAILED_MODAL', data: { retryCount: 2, error: { code: 3 } } },
    null,
  ],
])('a shopper %s sees why their basket is missing', async (_, prepare, modal, isNear) => {
  await prepare();
  const state = await checkLocation(2);
  expect(getLocationModalData(state())).toMatchObject(modal);
  expect(isShopperNearStore(state())).toBe(isNear);
  expect(await getReceivedRequests('selfCheckout')).toEqual([]);
  const events = isNear === false ? [{ data: { event_label: 'cart' } }] : [];
  await waitFor(async () => expect(await getSdkEvents('missingSizes')).toMatchObject(events));
});

test('when the shopper leaves a store without self-checkout, it no longer counts as unavailable', async () => {
  setShopperPosition(storeWithTills);
  const app = startApp();
  await app.restored;
  app.store.dispatch(startStoreCheck());
  await app.until(isSelfCheckoutUnavailable);
  setShopperPosition({ latitude: 20, longitude: 70 });
  app.store.dispatch(startStoreCheck());
  await app.until((state) => !isStoreCheckRunning(state));
  expect(isSelfCheckoutUnavailable(app.store.getState())).toBe(false);
});

test("a late response about the last visited store doesn't replace the current store", async () => {
  setStoredValues({ _kvnInstoreCode: { id: storeWithTills.code, until: Date.now() + 60000 } });
  const app = startApp();
  await app.restored;
  await simulateFault({ match: `getStore/${storeWithTills.code}`, delayMs: 30 });
  const { init, start } = lastVisitedStore;
  app.store.dispatch(init({}));
  app.store.dispatch(start({}));
  app.store.dispatch(startStoreCheck());
  await app.until((state) => isShopperNearStore(state));
  // This response arrives after the one for the store of the last visit.
  await simulateFault({ match: 'promo', delayMs: 60 });
  app.store.dispatch(potentialPromotions.start({}));
  await app.until((state) => potentialPromotions.read(state).fetched);
  expect(getCurrentStore(app.store.getState())?.storeCode).toBe(storeWithSelfCheckout.code);
});
