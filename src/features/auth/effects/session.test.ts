import { waitFor } from '@testing-library/react-native';
import { headerCartSuccess, storeCartIds } from '@/features/basket/state/headerCart';
import { favouriteCodesSuccess } from '@/features/catalogue/state/favouriteCodes';
import { userAddressesSuccess } from '@/features/location/state/addresses';
import { setChosenPincode } from '@/features/location/state/chosenLocation';
import { changeLocationSuccess } from '@/features/location/state/deliveryLocation';
import { userSegmentsSuccess } from '@/features/location/state/userSegments';
import { membershipProfileSuccess } from '@/features/loyalty/state/membership';
import { shopperSummarySuccess } from '@/features/loyalty/state/shopperSummary';
import { logout, logoutInit } from '@/services/session/logout';
import { getUserInfo, getUserResponse, requestUserDetails } from '@/services/session/user';
import { readStoredValue } from '@/services/storage';
import {
  getReceivedRequests,
  getSdkEvents,
  loadScenario,
  resetAppAndSandbox,
  setStoredValues,
  simulateFault,
  startApp,
} from '../../../../jest/app';
import { storedTexts } from '../../../../jest/storage';
import { sandboxData } from '../../../../sandbox/sandboxData';
import { issueTokens } from '../../../../sandbox/tokens';
import * as signIn from '../api/signIn';

const LOGOUT_PATH = 'mobilelogin/logout';
const SHOPPER = { customerPK: '8796093054981', uid: 'asha.menon@mail.test' };
const createUserState = (data: object, fetching = false) => ({
  rnas: { userReducer: { data, fetching, fetched: !fetching, error: false } },
});
const createTokens = () => {
  const { access_token, refresh_token } = issueTokens(sandboxData.shoppers[0]);
  return { loggedIn_access_token: access_token, loggedIn_refresh_token: refresh_token };
};

const DEVICE_VALUES = { recentSearches: ['kurta'], stl_tooltip: 'true' };
const SHOPPER_VALUES = { _kvnub: '1', _kvnupin: '560038', _kvnupinlst: '560001', _kvnupfe: '560038' };

async function startSignedIn() {
  setStoredValues({ ...createUserState(SHOPPER), ...createTokens(), ...SHOPPER_VALUES, ...DEVICE_VALUES });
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

beforeEach(resetAppAndSandbox);

test.each([
  ['the backend has confirmed the sign-out', undefined, 1],
  ['the session has expired', 'tokenExpirySaga', 0],
])("the phone removes the shopper's data when %s", async (_, from, requests) => {
  const { store, until, endSession, isSignedIn } = await startSignedIn();
  // Screens read the token when the user details change, so it must be gone by then.
  const tokenGone = until(() => !isSignedIn()).then(() => !storedTexts.has('loggedIn_access_token'));
  await endSession(from);
  expect(await tokenGone).toBe(true);
  expect(await getReceivedRequests(LOGOUT_PATH)).toHaveLength(requests);
  await until(({ uberHomePageReducer }) => uberHomePageReducer.shouldReloadPage);
  const left = [...storedTexts.keys()].filter((key) => key in DEVICE_VALUES || /^(_kvn|log)/.test(key));
  expect(left.sort()).toEqual(Object.keys(DEVICE_VALUES).sort());
  expect(getUserResponse(store.getState())).toMatchObject({ fetched: false, error: null });
});

test('a sign-out removes all personal data from the store and the storage', async () => {
  const PERSONAL_DATA = 'of Asha';
  const keys = {
    _kvzid: PERSONAL_DATA,
    _kvnuaddressid: PERSONAL_DATA,
    latest_banner_clicked: { promotion_id: PERSONAL_DATA },
  };
  setStoredValues({ ...keys, USER_IS_MEMBER: 'true' });
  const { store, until, endSession } = await startSignedIn();
  const actions = [
    shopperSummarySuccess({ firstName: PERSONAL_DATA }),
    membershipProfileSuccess({ subscriptionName: PERSONAL_DATA }),
    userAddressesSuccess({ addresses: [{ id: PERSONAL_DATA }] }),
    setChosenPincode({ userSelectedPincode: PERSONAL_DATA }),
    changeLocationSuccess({ city: PERSONAL_DATA }),
    userSegmentsSuccess({ segmentData: [PERSONAL_DATA] }),
    storeCartIds({ code: PERSONAL_DATA }),
    headerCartSuccess({ code: PERSONAL_DATA }),
    favouriteCodesSuccess({ productCode: [PERSONAL_DATA] }),
  ];
  actions.forEach(store.dispatch);
  await endSession();
  await until(({ uberHomePageReducer }) => uberHomePageReducer.shouldReloadPage);
  expect(JSON.stringify(store.getState())).not.toContain(PERSONAL_DATA);
  expect(
    [...storedTexts].filter(([key, text]) => text.includes(PERSONAL_DATA) || key === 'USER_IS_MEMBER'),
  ).toEqual([]);
  await waitFor(async () => expect(await getSdkEvents('logout')).toHaveLength(1));
});

test.each([
  ['the backend rejects the sign-out', { status: 200, body: { success: false } }, 'Logout failed'],
  ['the connection drops', { drop: 'before' as const }, expect.stringContaining('Cannot connect')],
])('the shopper stays signed in if %s', async (_, failure, statusText) => {
  const { store, endSession, isSignedIn } = await startSignedIn();
  await simulateFault({ match: LOGOUT_PATH, ...failure });
  await endSession();
  expect(await getReceivedRequests(LOGOUT_PATH)).toHaveLength(1);
  expect(isSignedIn()).toBe(true);
  expect(await readStoredValue('loggedIn_access_token')).not.toBe('');
  expect(store.getState().logoutReducer.error).toMatchObject({ statusText });
});

test.each(['expired-session', 'dead-session'])(
  'a shopper with an invalid token can sign out (scenario "%s")',
  async (name) => {
    const { until, endSession, isSignedIn } = await startSignedIn();
    await loadScenario(name);
    await endSession();
    await until(() => !isSignedIn());
    expect(await readStoredValue('loggedIn_access_token')).toBe('');
  },
);

test.each([
  [
    'a shopper is signed in, but their details are missing, the app loads them',
    () => ({ ...createTokens(), ...createUserState({}) }),
    SHOPPER.customerPK,
  ],
  [
    'user details are left, but no shopper is signed in, the app removes them',
    () => createUserState(SHOPPER),
    undefined,
  ],
  ['a sign-in was interrupted, the app no longer waits for it', () => createUserState({}, true), undefined],
])('at the start, if %s', async (_, createStoredValues, customerPK) => {
  setStoredValues(createStoredValues());
  const { until, restored } = startApp();
  await restored;
  await until(({ userReducer }) => !userReducer.fetching && userReducer.data.customerPK === customerPK);
  if (customerPK) await until(({ userFavReducer }) => userFavReducer.fetched);
});

test("the shopper stays signed in if their details can't be refreshed", async () => {
  const { store, until, isSignedIn } = await startSignedIn();
  await simulateFault({ match: 'users/current?', drop: 'before' });
  store.dispatch(requestUserDetails({}));
  await until((state) => getUserResponse(state).error);
  expect(isSignedIn()).toBe(true);
});

test('user details that arrive after the end of the session are ignored', async () => {
  const { store, endSession, isSignedIn } = await startSignedIn();
  await simulateFault({ match: 'users/current?', times: 2, delayMs: 100 });
  store.dispatch(requestUserDetails({}));
  await waitFor(async () => expect(await getReceivedRequests('users/current?')).toHaveLength(1));
  await endSession('tokenExpirySaga');
  const { loggedIn_access_token: token = '' } = createTokens();
  await signIn.fetchUserDetails({}, { user: 'current', token });
  expect(isSignedIn()).toBe(false);
});
