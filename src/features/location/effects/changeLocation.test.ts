import { waitFor } from '@testing-library/react-native';
import { SESSION } from '@/config/actionTypes';
import { showBasketProcessing } from '@/features/basket/state/page';
import { shouldReloadHomePage } from '@/features/home/state/homePage';
import type { RootState } from '@/shell/store/reducers';
import {
  getReceivedRequests,
  resetAppAndSandbox,
  setStoredValues,
  simulateFault,
  startApp,
} from '../../../../jest/app';
import { holdResponse } from '../../../../jest/holdResponse';
import { simulatedLocation } from '../../../../jest/location';
import { storedTexts } from '../../../../jest/storage';
import { sandboxData } from '../../../../sandbox/sandboxData';
import { issueTokens } from '../../../../sandbox/tokens';
import {
  type ChangeLocationRequest,
  changeLocation,
  changeLocationInit,
  changeLocationSuccess,
  getDeliveryLocation,
  getLocationError,
  isLocationProcessing,
} from '../state/deliveryLocation';
import { getLocationDrawer, hideLocationDrawer, showLocationDrawer } from '../state/drawer';
import { getPinDetailsResponse, pinDetailsInit, pinDetailsSuccess } from '../state/pinDetails';

const LOCATION_KEYS = ['_kvnupin', '_kvnucity', '_kvnugeosegment', '_kvnuaddressid', '_kvnupfe'];
const getStoredLocation = () => LOCATION_KEYS.map((key) => JSON.parse(storedTexts.get(key) ?? 'null'));
const NOT_SERVED = "We're sorry! This pincode is either invalid or not-serviceable";
const FAILED = 'An unexpected error occurred.';

const getShownCity = (state: RootState) => getDeliveryLocation(state).city;
const isDrawerOpen = (state: RootState) => getLocationDrawer(state).show;
const getErrorMessage = (state: RootState) => getLocationError(state).errorMessage;

function openDrawer() {
  const app = startApp();
  app.store.dispatch(showLocationDrawer('PERSONALISATION_SHOW_MODAL', {}));
  const choose = (request: ChangeLocationRequest) => {
    app.store.dispatch(showBasketProcessing());
    app.store.dispatch(changeLocationInit());
    app.store.dispatch(changeLocation(request));
  };
  return { ...app, choose };
}

beforeEach(async () => {
  jest.useFakeTimers();
  await resetAppAndSandbox();
});
afterEach(() => {
  jest.useRealTimers();
  simulatedLocation.granted = true;
});

test('a chosen location is stored, the drawer closes, and then the page is refreshed', async () => {
  const { store, choose, until } = openDrawer();
  store.dispatch(pinDetailsSuccess({ pincode: '560001', deliveryEstimate: '2' }));
  choose({ pincode: '411001', page: 'UberHome' });
  await until(isLocationProcessing);
  await until((state) => !isDrawerOpen(state));
  expect(getShownCity(store.getState())).toBe('PUNE');
  expect(getStoredLocation()).toEqual(['411001', 'PUNE', 'WEST', '', '411001']);
  expect(await getReceivedRequests('uberhomepage')).toEqual([]);

  jest.advanceTimersByTime(500);
  await until(({ uberHomePageReducer }) => uberHomePageReducer.fetched);
  const [home] = await getReceivedRequests('uberhomepage');
  expect(home?.url).toMatch(/&geosegment=WEST$/);
  expect(store.getState().basket.processing).toBe(false);
  expect(isLocationProcessing(store.getState())).toBe(false);
  // The delivery estimate of a product was for the old location.
  expect(getPinDetailsResponse(store.getState()).data).toEqual({});
});

test('if the drawer has already been closed, the page is refreshed immediately', async () => {
  const { store, choose, until } = openDrawer();
  store.dispatch(hideLocationDrawer());
  choose({ pincode: '411001', page: 'UberHome' });
  await until(({ uberHomePageReducer }) => uberHomePageReducer.fetched);
});

test.each([
  ['reloads after the shopper has chosen another region in the basket', 'SOUTH', 'Cart', true],
  ['reloads after the shopper has chosen another region on a product page', 'SOUTH', 'Product', true],
  ["doesn't reload if the new location is in the same region", 'WEST', 'Cart', false],
])('the home page %s', async (_, geosegment, page, shouldReload) => {
  const { store, choose, until } = openDrawer();
  store.dispatch(changeLocationSuccess({ pincode: '400001', city: 'MUMBAI', geosegment }));
  choose({ pincode: '411001', page });
  await until((state) => !isDrawerOpen(state));
  expect(shouldReloadHomePage(store.getState())).toBe(shouldReload);
});

test('the product page requests the delivery estimate for the new location', async () => {
  const { choose, until } = openDrawer();
  choose({ pincode: '411001', page: 'Product', pid: '7' });
  await until((state) => !isDrawerOpen(state));
  jest.advanceTimersByTime(500);
  await until((state) => getPinDetailsResponse(state).data.pincode === '411001');
  const [details] = await getReceivedRequests('/cp/pincode/411001');
  expect(details?.url).toMatch(/&product=7$/);
  expect(details?.headers['content-type']).toBe('application/json');
});

/** Ways to choose a location, the request for it, and the values that are stored. */
const CHOICES: [string, ChangeLocationRequest, string, (string | null)[]][] = [
  [
    'a saved address',
    { pincode: '682036', addressId: '9', page: 'UberHome' },
    'geosegment/pincode/682036',
    ['682036', 'KOCHI', 'SOUTH', '9', '682036'],
  ],
  [
    'the position of the device',
    { usesDevicePosition: true },
    'lat/12.97/long/77.59/geosegment',
    ['560001', 'BENGALURU', 'SOUTH', '', '560001'],
  ],
  [
    'no location, which means the default address',
    {},
    'geosegment/pincode/560038',
    ['560038', 'BENGALURU', 'SOUTH', '8796125003799', '560038'],
  ],
  [
    "an address in the checkout, which doesn't change the pincode chosen outside it",
    { pincode: '411001', addressId: '9', page: 'newCheckout' },
    'geosegment/pincode/411001',
    ['411001', 'PUNE', 'WEST', '9', null],
  ],
];
test.each(CHOICES)(
  'the location is looked up and stored if a signed-in shopper chooses %s',
  async (_, request, lookUp, expected) => {
    const [asha] = sandboxData.shoppers;
    // The default address isn't always the first one.
    asha?.addresses.reverse();
    setStoredValues({ loggedIn_access_token: issueTokens(asha).access_token, _kvnemail: asha?.uid });
    const { choose, until } = openDrawer();
    choose(request);
    await until((state) => !isDrawerOpen(state));
    expect(await getReceivedRequests(lookUp)).toHaveLength(1);
    jest.advanceTimersByTime(500);
    await until(({ basket }) => !basket.processing);
    expect(getStoredLocation()).toEqual(expected);
  },
);

const LOOKUP_PATH = 'geosegment';

/** Reasons why a lookup fails, with the error messages in the drawer and in the form of the product page. */
const FAILURES: [string, ChangeLocationRequest, object, string, string][] = [
  ["the shop doesn't deliver to a location", { pincode: '999999' }, {}, NOT_SERVED, NOT_SERVED],
  [
    'the response for a location has no city',
    { pincode: '411001' },
    { status: 200, body: { pincode: '411001', city: '' } },
    NOT_SERVED,
    NOT_SERVED,
  ],
  ['no pincode is known', {}, {}, NOT_SERVED, NOT_SERVED],
  ['the backend fails to look up a location', { pincode: '411001' }, { status: 500 }, FAILED, FAILED],
  [
    'the phone is offline',
    { pincode: '411001' },
    { drop: 'before' },
    FAILED,
    'You are offline. Please check your internet.',
  ],
];
test.each(FAILURES)(
  'if %s, an error is shown and the delivery location stays the same',
  async (_, request, response, inDrawer, inForm) => {
    setStoredValues({
      _kvnupin: '110001',
      _kvnucity: 'NEW DELHI',
      _kvnugeosegment: 'NORTH',
      _kvnuaddressid: '9',
    });
    const before = getStoredLocation();
    const { store, choose } = openDrawer();
    store.dispatch(changeLocationSuccess({ pincode: '110001', city: 'NEW DELHI' }));
    store.dispatch(pinDetailsInit());
    await simulateFault({ match: LOOKUP_PATH, ...response });
    choose({ ...request, page: 'Product', fromPdp: true });
    await waitFor(() => expect(store.getState().basket.processing).toBe(false));
    expect(getErrorMessage(store.getState())).toBe(inDrawer);
    expect(getPinDetailsResponse(store.getState()).error).toEqual({ message: inForm });
    expect(isDrawerOpen(store.getState())).toBe(true);
    expect(getShownCity(store.getState())).toBe('NEW DELHI');
    expect(getStoredLocation()).toEqual(before);
  },
);

test.each([
  ['succeeds', {}],
  ['fails', { status: 200, body: { message: 'pincode.conversion.exception' } }],
])('if the lookup of an earlier location %s late, the latest location stays', async (_, response) => {
  const { store, choose, until } = openDrawer();
  await simulateFault({ match: '411001', delayMs: 5000, ...response });
  store.dispatch(pinDetailsInit());
  choose({ pincode: '411001', page: 'Product', fromPdp: true });
  await waitFor(async () => expect(await getReceivedRequests('411001')).toHaveLength(1));
  choose({ pincode: '600001' });
  await until((state) => !isDrawerOpen(state));
  await jest.advanceTimersByTimeAsync(6000);
  expect(getShownCity(store.getState())).toBe('CHENNAI');
  expect(getErrorMessage(store.getState())).toBeUndefined();
  expect(getPinDetailsResponse(store.getState()).fetching).toBe(false);
  expect(getStoredLocation()[0]).toBe('600001');
});

test("if the shopper reopens the drawer during a lookup, the result doesn't close it", async () => {
  const { store, choose, until } = openDrawer();
  const deliverResponse = holdResponse(LOOKUP_PATH);
  choose({ pincode: '411001' });
  await waitFor(async () => expect(await getReceivedRequests('411001')).toHaveLength(1));
  store.dispatch(hideLocationDrawer());
  store.dispatch(showLocationDrawer('PERSONALISATION_SHOW_MODAL', {}));
  void deliverResponse();
  await until((state) => getShownCity(state) === 'PUNE');
  await jest.advanceTimersByTimeAsync(600);
  expect(isDrawerOpen(store.getState())).toBe(true);
});

test('if the shopper signs in while a location is looked up, all spinners disappear', async () => {
  const { store, choose, until } = openDrawer();
  await simulateFault({ match: LOOKUP_PATH, delayMs: 60000 });
  store.dispatch(pinDetailsInit());
  choose({ pincode: '411001', page: 'Product', fromPdp: true });
  await waitFor(async () => expect(await getReceivedRequests('411001')).toHaveLength(1));
  store.dispatch({ type: SESSION.STARTED });
  await until(({ basket }) => !basket.processing);
  expect(getPinDetailsResponse(store.getState()).fetching).toBe(false);
});

describe('device position', () => {
  const { current } = simulatedLocation;
  afterEach(() => {
    simulatedLocation.current = current;
  });

  test("the device's position is requested three times before an error appears", async () => {
    const getPosition = jest.fn(() => Promise.reject(new Error()));
    simulatedLocation.current = getPosition;
    const { store, choose } = openDrawer();
    choose({ usesDevicePosition: true });
    await jest.advanceTimersByTimeAsync(9900);
    expect(getPosition).toHaveBeenCalledTimes(2);
    expect(getErrorMessage(store.getState())).toBeUndefined();
    await jest.advanceTimersByTimeAsync(200);
    expect(getPosition).toHaveBeenCalledTimes(3);
    expect(getErrorMessage(store.getState())).toBe('Location information is unavailable.');
  });

  test('if the shopper has denied access to their position, an error says so', async () => {
    simulatedLocation.granted = false;
    const { store, choose, until } = openDrawer();
    choose({ usesDevicePosition: true });
    await until(getErrorMessage);
    expect(getErrorMessage(store.getState())).toMatch(/^Looks like location services are disabled/);
  });
});
