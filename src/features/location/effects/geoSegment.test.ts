/*
 * Runs the app with its store and plays through a change of delivery location, from the dispatched
 * choice to the stored keys, the requests sent and the state shown. Tests usually call openDrawer,
 * prepare state or a faulty answer, call choose, and then wait for a state that marks a known
 * point in the saga. The clock is faked, so the 500 ms in which the drawer closes is mostly
 * skipped by hand, and page refreshes come after it. Device behaviour is set on the shared
 * whereabouts object, which has to be restored after a test.
 */
import { waitFor } from '@testing-library/react-native';
import { SESSION } from '@/config/actionTypes';
import { showBasketProcessing } from '@/features/basket/state/page';
import { shouldReloadHomePage } from '@/features/home/state/homePage';
import type { RootState } from '@/shell/store/reducers';
import { fault, freshStart, received, remember, startApp } from '../../../../jest/app';
import { hold } from '../../../../jest/hold';
import { whereabouts } from '../../../../jest/location';
import { stored } from '../../../../jest/storage';
import { issueTokens } from '../../../../sandbox/tokens';
import { world } from '../../../../sandbox/world';
import { getModalData, hidePersonalisationDrawer, showPersonalisationDrawer } from '../state/drawer';
import {
  type GeoSegmentRequest,
  getGeoSegmentApiErrorResponseDataForUi,
  getGeoSegmentApiResponseData,
  getPersonalisationProcessingStatus,
  personalisationGetGeoSegment,
  personalisationGetGeoSegmentInit,
  personalisationGetGeoSegmentSuccess,
} from '../state/geoSegment';
import { getPinDetailsReducerData, pinDetailsInit, pinDetailsSuccess } from '../state/pinDetails';

/**
 * The order matters, because expected values are compared by position: pincode, city, geo segment,
 * address id, and the pincode that is not written for a choice made on newCheckout.
 */
const LOCATION_KEYS = ['_kvnupin', '_kvnucity', '_kvnugeosegment', '_kvnuaddressid', '_kvnupfe'];
/**
 * A key that was never written gives null, whereas a stored empty value gives ''. The tests rely
 * on this difference: a location without an address has '' as its address id.
 */
const getStoredLocation = () => LOCATION_KEYS.map((key) => JSON.parse(stored.get(key) ?? 'null'));
const NOT_SERVED = "We're sorry! This pincode is either invalid or not-serviceable";
const FAILED = 'An unexpected error occurred.';

const getShownCity = (state: RootState) => getGeoSegmentApiResponseData(state).city;
const isDrawerOpen = (state: RootState) => getModalData(state).show;
const getErrorMessage = (state: RootState) => getGeoSegmentApiErrorResponseDataForUi(state).errorMessage;

function openDrawer() {
  const app = startApp();
  app.store.dispatch(showPersonalisationDrawer('PERSONALISATION_SHOW_MODAL', {}));
  const choose = (request: GeoSegmentRequest) => {
    // Turned on by hand so that its end can be observed. The saga turns it off after the drawer
    // has closed, or after an error, which makes it a good signal to wait for.
    app.store.dispatch(showBasketProcessing());
    app.store.dispatch(personalisationGetGeoSegmentInit());
    app.store.dispatch(personalisationGetGeoSegment(request));
  };
  return { ...app, choose };
}

beforeEach(async () => {
  jest.useFakeTimers();
  await freshStart();
});
afterEach(() => {
  jest.useRealTimers();
  whereabouts.granted = true;
});

test('the place is kept and shown and the drawer closes at once; the page follows when it has gone', async () => {
  const { store, choose, until } = openDrawer();
  // Gives the final check something to detect: the estimate has to be removed by the refresh of
  // the home page.
  store.dispatch(pinDetailsSuccess({ pincode: '560001', deliveryEstimate: '2' }));
  choose({ pincode: '411001', page: 'UberHome' });
  await until(getPersonalisationProcessingStatus);
  await until((state) => !isDrawerOpen(state));
  expect(getShownCity(store.getState())).toBe('PUNE');
  expect(getStoredLocation()).toEqual(['411001', 'PUNE', 'WEST', '', '411001']);
  // The saga is now waiting for the drawer to close. The location is already stored, but the
  // refresh has not been dispatched.
  expect(await received('uberhomepage')).toEqual([]);

  jest.advanceTimersByTime(500);
  await until(({ uberHomePageReducer }) => uberHomePageReducer.fetched);
  const [home] = await received('uberhomepage');
  expect(home?.url).toMatch(/&geosegment=WEST$/);
  expect(store.getState().basket.processing).toBe(false);
  expect(getPersonalisationProcessingStatus(store.getState())).toBe(false);
  // A product's estimate was for the old place.
  expect(getPinDetailsReducerData(store.getState()).data).toEqual({});
});

test('the page follows at once where no drawer has to go', async () => {
  const { store, choose, until } = openDrawer();
  // With the drawer already hidden, the saga skips its 500 ms delay, so the clock is not advanced
  // here.
  store.dispatch(hidePersonalisationDrawer());
  choose({ pincode: '411001', page: 'UberHome' });
  await until(({ uberHomePageReducer }) => uberHomePageReducer.fetched);
});

// Pincode 411001 is in WEST. A previous segment of SOUTH differs and sets the reload flag, while
// WEST to WEST leaves it unset.
test.each([
  ['another part of the country', 'SOUTH', 'Cart', true],
  ['another part of the country', 'SOUTH', 'Product', true],
  ['the same part', 'WEST', 'Cart', false],
])(
  'a home page for %s (%s) is out of date once %s has the new place: %s',
  async (_, geosegment, page, isOld) => {
    const { store, choose, until } = openDrawer();
    store.dispatch(personalisationGetGeoSegmentSuccess({ pincode: '400001', city: 'MUMBAI', geosegment }));
    choose({ pincode: '411001', page });
    // No need to skip the delay: the saga sets the flag before it closes the drawer.
    await until((state) => !isDrawerOpen(state));
    expect(shouldReloadHomePage(store.getState())).toBe(isOld);
  },
);

test('a product page asks when an order would arrive at the new place', async () => {
  const { choose, until } = openDrawer();
  // The pid is the fallback for when the store has no product code. It has to reappear in the
  // request for the estimate.
  choose({ pincode: '411001', page: 'Product', pid: '7' });
  await until((state) => !isDrawerOpen(state));
  jest.advanceTimersByTime(500);
  await until((state) => getPinDetailsReducerData(state).data.pincode === '411001');
  const [details] = await received('/cp/pincode/411001');
  expect(details?.url).toMatch(/&product=7$/);
  expect(details?.headers['content-type']).toBe('application/json');
});

// The columns are the choice, the request, part of the lookup path, and the stored values in the
// order of LOCATION_KEYS. With neither pincode nor address id, the default address supplies both.
// The checkout row ends in null because its pincode is not written to the last key.
test.each<[string, GeoSegmentRequest, string, (string | null)[]]>([
  [
    'a saved address',
    { pincode: '682036', addressId: '9', page: 'UberHome' },
    'geosegment/pincode/682036',
    ['682036', 'KOCHI', 'SOUTH', '9', '682036'],
  ],
  [
    'where the device is',
    { typeLatLong: true },
    'lat/12.97/long/77.59/geosegment',
    ['560001', 'BENGALURU', 'SOUTH', '', '560001'],
  ],
  [
    'nothing: then it is the default address',
    {},
    'geosegment/pincode/560038',
    ['560038', 'BENGALURU', 'SOUTH', '8796125003799', '560038'],
  ],
  [
    'an address in the checkout, which keeps the pincode of the basket',
    { pincode: '411001', addressId: '9', page: 'newCheckout' },
    'geosegment/pincode/411001',
    ['411001', 'PUNE', 'WEST', '9', null],
  ],
])('a signed-in shopper chooses %s', async (_, request, lookUp, expected) => {
  const [asha] = world.shoppers;
  // The default address need not come first.
  asha?.addresses.reverse();
  remember({ loggedIn_access_token: issueTokens(asha).access_token, _kvnemail: asha?.uid });
  const { choose, until } = openDrawer();
  choose(request);
  await until((state) => !isDrawerOpen(state));
  expect(await received(lookUp)).toHaveLength(1);
  jest.advanceTimersByTime(500);
  // Waits for the steps after the delay too, so that the stored values are compared once the
  // change is nearly complete.
  await until(({ basket }) => !basket.processing);
  expect(getStoredLocation()).toEqual(expected);
});

/**
 * Part of the path both for a pincode and for a device position.
 */
const LOOKUP_PATH = 'geosegment';

// The last two columns are the messages in the drawer and in the product page's form. They differ
// only without a connection: that error is no ApiError, so the form says that the shopper is
// offline while the drawer keeps the general text.
test.each<[string, GeoSegmentRequest, object, string, string]>([
  ['is not delivered to', { pincode: '999999' }, {}, NOT_SERVED, NOT_SERVED],
  [
    'lies in no city',
    { pincode: '411001' },
    { status: 200, body: { pincode: '411001', city: '' } },
    NOT_SERVED,
    NOT_SERVED,
  ],
  ['is named by a guest without a pincode', {}, {}, NOT_SERVED, NOT_SERVED],
  ['the services fail to find', { pincode: '411001' }, { status: 500 }, FAILED, FAILED],
  [
    'is asked for without a connection',
    { pincode: '411001' },
    { drop: 'before' },
    FAILED,
    'You are offline. Please check your internet.',
  ],
])('a place that %s is refused and changes nothing', async (_, request, answer, inDrawer, inProductForm) => {
  remember({ _kvnupin: '110001', _kvnucity: 'NEW DELHI', _kvnugeosegment: 'NORTH', _kvnuaddressid: '9' });
  const before = getStoredLocation();
  const { store, choose } = openDrawer();
  store.dispatch(personalisationGetGeoSegmentSuccess({ pincode: '110001', city: 'NEW DELHI' }));
  // Must come before the choice. The saga remembers the form's state object at that moment, and
  // updates the form only while it is still the same object.
  store.dispatch(pinDetailsInit());
  await fault({ match: LOOKUP_PATH, ...answer });
  choose({ ...request, page: 'Product', fromPdp: true });
  // Hiding the basket's loading state is the last step after an error, so both messages are set by
  // then.
  await waitFor(() => expect(store.getState().basket.processing).toBe(false));
  expect(getErrorMessage(store.getState())).toBe(inDrawer);
  expect(getPinDetailsReducerData(store.getState()).error).toEqual({ message: inProductForm });
  expect(isDrawerOpen(store.getState())).toBe(true);
  expect(getShownCity(store.getState())).toBe('NEW DELHI');
  expect(getStoredLocation()).toEqual(before);
});

test.each([
  ['found', {}],
  ['refused', { status: 200, body: { message: 'pincode.conversion.exception' } }],
])('the newest choice stands when an older one is %s later', async (_, answer) => {
  const { store, choose, until } = openDrawer();
  // The older answer takes 5 seconds, so the second choice arrives while the first lookup is still
  // running and wins the race against it.
  await fault({ match: '411001', delayMs: 5000, ...answer });
  store.dispatch(pinDetailsInit());
  choose({ pincode: '411001', page: 'Product', fromPdp: true });
  await waitFor(async () => expect(await received('411001')).toHaveLength(1));
  // This choice lacks fromPdp, so it leaves the form alone. The interrupted first choice has to
  // end the form's loading state.
  choose({ pincode: '600001' });
  await until((state) => !isDrawerOpen(state));
  // Goes past the 5 seconds, so that a late answer would have had time to overwrite CHENNAI or
  // show an error.
  await jest.advanceTimersByTimeAsync(6000);
  expect(getShownCity(store.getState())).toBe('CHENNAI');
  expect(getErrorMessage(store.getState())).toBeUndefined();
  expect(getPinDetailsReducerData(store.getState()).fetching).toBe(false);
  expect(getStoredLocation()[0]).toBe('600001');
});

test('a drawer that was opened again is not closed by what was chosen in it before', async () => {
  const { store, choose, until } = openDrawer();
  const answerArrives = hold(LOOKUP_PATH);
  choose({ pincode: '411001' });
  await waitFor(async () => expect(await received('411001')).toHaveLength(1));
  store.dispatch(hidePersonalisationDrawer());
  // Opening the drawer again creates a new state object. The saga compares it with the one from
  // the time of the choice, and then leaves the drawer open.
  store.dispatch(showPersonalisationDrawer('PERSONALISATION_SHOW_MODAL', {}));
  void answerArrives();
  await until((state) => getShownCity(state) === 'PUNE');
  // Longer than the 500 ms closing delay, so that a delayed step could not go unnoticed.
  await jest.advanceTimersByTimeAsync(600);
  expect(isDrawerOpen(store.getState())).toBe(true);
});

test('whoever signs in while their place is looked for finds nothing covered, and no form that waits', async () => {
  const { store, choose, until } = openDrawer();
  // An answer after 60 seconds keeps the lookup running, so the loading states have to be cleared
  // by the cleanup for a cancelled saga.
  await fault({ match: LOOKUP_PATH, delayMs: 60000 });
  store.dispatch(pinDetailsInit());
  choose({ pincode: '411001', page: 'Product', fromPdp: true });
  await waitFor(async () => expect(await received('411001')).toHaveLength(1));
  store.dispatch({ type: SESSION.STARTED });
  await until(({ basket }) => !basket.processing);
  expect(getPinDetailsReducerData(store.getState()).fetching).toBe(false);
});

describe('the device', () => {
  // Kept because a test below replaces this function on an object that the tests share.
  const { current } = whereabouts;
  afterEach(() => {
    whereabouts.current = current;
  });

  test('is asked three times, with pauses, before the shopper is told that it knows no place', async () => {
    // Rejects at once, so the time that passes comes from the pauses alone. The error is empty, so
    // the text shown cannot come from it.
    const asked = jest.fn(() => Promise.reject(new Error()));
    whereabouts.current = asked;
    const { store, choose } = openDrawer();
    choose({ typeLatLong: true });
    // After 9.9 seconds there have been two attempts and no message. The third follows by 10.1
    // seconds, and its failure is the one that the shopper sees.
    await jest.advanceTimersByTimeAsync(9900);
    expect(asked).toHaveBeenCalledTimes(2);
    expect(getErrorMessage(store.getState())).toBeUndefined();
    await jest.advanceTimersByTimeAsync(200);
    expect(asked).toHaveBeenCalledTimes(3);
    expect(getErrorMessage(store.getState())).toBe('Location information is unavailable.');
  });

  test('is not asked again when the shopper keeps the position to themselves', async () => {
    // Set back to true by the afterEach at the top, so that later tests can find a position.
    whereabouts.granted = false;
    const { store, choose, until } = openDrawer();
    choose({ typeLatLong: true });
    await until(getErrorMessage);
    expect(getErrorMessage(store.getState())).toMatch(/^Looks like location services are disabled/);
  });
});
