import { waitFor } from '@testing-library/react-native';
import { cartRequestSuccess, headerCartSuccess } from '@/features/basket/state/headerCart';
import { allFavRequestSuccess } from '@/features/catalogue/state/favouriteCodes';
import { userAddressesSuccess } from '@/features/location/state/addresses';
import { setUserSelectedPincodeData } from '@/features/location/state/chosenLocation';
import { personalisationGetGeoSegmentSuccess } from '@/features/location/state/geoSegment';
import { personalisationGetGeoUserSegmentSuccess } from '@/features/location/state/userSegments';
import { landingPageSuccess } from '@/features/loyalty/state/landingPage';
import { membershipProfileSuccess } from '@/features/loyalty/state/membership';
import { logout, logoutInit } from '@/services/session/logout';
import { getUserDetails, getUserInfo, getUserResponse } from '@/services/session/user';
import { getKey } from '@/services/storage';
import { fault, freshStart, received, remember, scenario, sdkEvents, startApp } from '../../../../jest/app';
import { stored } from '../../../../jest/storage';
import { issueTokens } from '../../../../sandbox/tokens';
import { world } from '../../../../sandbox/world';
import * as signIn from '../api/signIn';

const LOGOUT = 'mobilelogin/logout';
const SHOPPER = { customerPK: '8796093054981', uid: 'asha.menon@mail.test' };
const record = (data: object, fetching = false) => ({
  rnas: { userReducer: { data, fetching, fetched: !fetching, error: false } },
});
const tokens = () => {
  const { access_token, refresh_token } = issueTokens(world.shoppers[0]);
  return { loggedIn_access_token: access_token, loggedIn_refresh_token: refresh_token };
};

const OF_THE_PHONE = { recentSearches: ['kurta'], stl_tooltip: 'true' };
const OF_THE_SHOPPER = { _kvnub: '1', _kvnupin: '560038', _kvnupinlst: '560001', _kvnupfe: '560038' };

async function startSignedIn() {
  remember({ ...record(SHOPPER), ...tokens(), ...OF_THE_SHOPPER, ...OF_THE_PHONE });
  const app = startApp();
  await app.restored;
  const isSignedIn = () => Boolean(getUserInfo(app.store.getState()).customerPK);
  const endSession = async (from?: string) => {
    app.store.dispatch(logoutInit());
    app.store.dispatch(logout({ from }));
    await app.until(({ logoutReducer }) => !logoutReducer.fetching);
  };
  return { ...app, isSignedIn, endSession };
}

beforeEach(freshStart);

test.each([
  ['tells the services', undefined, 1],
  ['that has expired needs no request', 'tokenExpirySaga', 0],
])('the end of a session %s; then the phone forgets the shopper', async (_, from, requests) => {
  const { store, until, endSession, isSignedIn } = await startSignedIn();
  // Screens look for the token when the record changes.
  const tokenGone = until(() => !isSignedIn()).then(() => !stored.has('loggedIn_access_token'));
  await endSession(from);
  expect(await tokenGone).toBe(true);
  expect(await received(LOGOUT)).toHaveLength(requests);
  await until(({ uberHomePageReducer }) => uberHomePageReducer.shouldReloadPage);
  const left = [...stored.keys()].filter((key) => key in OF_THE_PHONE || /^(_kvn|log)/.test(key));
  expect(left.sort()).toEqual(Object.keys(OF_THE_PHONE).sort());
  expect(getUserResponse(store.getState())).toMatchObject({ fetched: false, error: null });
});

test('whoever uses the phone next finds nothing of the last shopper', async () => {
  const HERS = 'of Asha';
  const keys = { _kvzid: HERS, _kvnuaddressid: HERS, latest_banner_clicked: { promotion_id: HERS } };
  remember({ ...keys, USER_IS_MEMBER: 'true' });
  const { store, until, endSession } = await startSignedIn();
  const about = [
    landingPageSuccess({ firstName: HERS }),
    membershipProfileSuccess({ subscriptionName: HERS }),
    userAddressesSuccess({ addresses: [{ id: HERS }] }),
    setUserSelectedPincodeData({ userSelectedPincode: HERS }),
    personalisationGetGeoSegmentSuccess({ city: HERS }),
    personalisationGetGeoUserSegmentSuccess({ segmentData: [HERS] }),
    cartRequestSuccess({ code: HERS }),
    headerCartSuccess({ code: HERS }),
    allFavRequestSuccess({ productCode: [HERS] }),
  ];
  about.forEach(store.dispatch);
  await endSession();
  await until(({ uberHomePageReducer }) => uberHomePageReducer.shouldReloadPage);
  expect(JSON.stringify(store.getState())).not.toContain(HERS);
  expect([...stored].filter(([key, text]) => text.includes(HERS) || key === 'USER_IS_MEMBER')).toEqual([]);
  await waitFor(async () => expect(await sdkEvents('logout')).toHaveLength(1));
});

test.each([
  ['the services refuse', { status: 200, body: { success: false } }, 'Logout failed'],
  ['the line breaks', { drop: 'before' as const }, expect.stringContaining('Cannot connect')],
])('a shopper stays signed in when %s', async (_, failure, statusText) => {
  const { store, endSession, isSignedIn } = await startSignedIn();
  await fault({ match: LOGOUT, ...failure });
  await endSession();
  expect(await received(LOGOUT)).toHaveLength(1);
  expect(isSignedIn()).toBe(true);
  expect(await getKey('loggedIn_access_token')).not.toBe('');
  expect(store.getState().logoutReducer.error).toMatchObject({ statusText });
});

test.each(['expired-session', 'dead-session'])('an old token does not keep a shopper (%s)', async (name) => {
  const { until, endSession, isSignedIn } = await startSignedIn();
  await scenario(name);
  await endSession();
  await until(() => !isSignedIn());
  expect(await getKey('loggedIn_access_token')).toBe('');
});

test.each([
  ['a session without its record', () => ({ ...tokens(), ...record({}) }), SHOPPER.customerPK],
  ['a record without its session', () => record(SHOPPER), undefined],
  ['a sign-in that was under way', () => record({}, true), undefined],
])('a restart puts %s right', async (_, left, customerPK) => {
  remember(left());
  const { until, restored } = startApp();
  await restored;
  await until(({ userReducer }) => !userReducer.fetching && userReducer.data.customerPK === customerPK);
  if (customerPK) await until(({ userFavReducer }) => userFavReducer.fetched);
});

test('a shopper whose record can not be had anew is still known', async () => {
  const { store, until, isSignedIn } = await startSignedIn();
  await fault({ match: 'users/current?', drop: 'before' });
  store.dispatch(getUserDetails({}));
  await until((state) => getUserResponse(state).error);
  expect(isSignedIn()).toBe(true);
});

test('a record that arrives after the end of the session is dropped', async () => {
  const { store, endSession, isSignedIn } = await startSignedIn();
  await fault({ match: 'users/current?', times: 2, delayMs: 100 });
  store.dispatch(getUserDetails({}));
  await waitFor(async () => expect(await received('users/current?')).toHaveLength(1));
  await endSession('tokenExpirySaga');
  const { loggedIn_access_token: token = '' } = tokens();
  await signIn.getUserDetails({}, { user: 'current', token });
  expect(isSignedIn()).toBe(false);
});
