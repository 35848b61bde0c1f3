import { BUILD_CONCEPT } from 'build:concept';
import { waitFor } from '@testing-library/react-native';
import { getUserFavResponse } from '@/features/catalogue/state/favouriteCodes';
import {
  getGeoUserSegmentData,
  personalisationGetGeoUserSegment,
} from '@/features/location/state/userSegments';
import { configRequestSuccess } from '@/services/configuration/configSelectors';
import { logout } from '@/services/session/logout';
import { setLoginSource, toggleSignUp } from '@/services/session/signInOverlay';
import { getUserInfo } from '@/services/session/user';
import { getUserStatusDetails } from '@/services/session/userStatus';
import type { RootState } from '@/shell/store/reducers';
import { fault, freshStart, received, remember, sdkEvents, startApp } from '../../../../jest/app';
import { hold } from '../../../../jest/hold';
import { stored, textStorage } from '../../../../jest/storage';
import { holderOf } from '../../../../sandbox/tokens';
import { makeCart, world } from '../../../../sandbox/world';
import * as signIn from '../api/signIn';
import {
  getMobileLoginReducerData,
  mobileEmailVerifyOtp,
  mobileEmailVerifyOtpInit,
  mobileLogin,
  mobileLoginClear,
  mobileLoginInit,
} from '../state/mobileLogin';
import {
  checkEmail,
  checkEmailclear,
  checkEmailInit,
  closeEmailVerify,
  getCheckEmailReducerData,
  registerNewUser,
  registerNewUserInit,
} from '../state/registration';

type App = ReturnType<typeof startApp>;

const MEMBER = '9876543210';
const EMPLOYEE = '9876543211';
const NEW = '9000000001';
const CODE = '12345';
const FROM_SCRIPT = { 'x-requested-with': 'XMLHttpRequest' };
const names = { firstName: 'Tara', lastName: 'Rao', isKVZEnable: true };

const isIdle = ({ mobileEmailVerifyOtpReducer, registerNewUserReducer, userReducer }: RootState) =>
  !mobileEmailVerifyOtpReducer.fetching && !registerNewUserReducer.fetching && !userReducer.fetching;

async function askForCode({ store, until }: App, signInMobile: string) {
  store.dispatch(mobileLoginInit());
  store.dispatch(mobileLogin({ signInMobile }));
  await until((state) => getMobileLoginReducerData(state).fetched);
}

async function enterCode({ store, until }: App, signInMobile: string, mobileOTP = CODE) {
  store.dispatch(mobileEmailVerifyOtpInit());
  store.dispatch(mobileEmailVerifyOtp({ signInMobile: `+91${signInMobile}`, mobileOTP }));
  await until(isIdle);
  return store.getState().mobileEmailVerifyOtpReducer.data.message;
}

async function register({ store, until }: App, customerEmail: string | false) {
  const { signInMobile = '', mobileOTP = '' } = getMobileLoginReducerData(store.getState()).data;
  store.dispatch(registerNewUserInit());
  store.dispatch(registerNewUser({ ...names, signInMobile, mobileOTP, customerEmail }));
  await until(isIdle);
}

const hasTwoThings = ({ headerCartReducer }: RootState) => headerCartReducer.data.totalUnitCount === 2;

/** A guest with two things in the basket. */
function guestCart() {
  const cart = makeCart(BUILD_CONCEPT);
  cart.entries.push({ code: '1', quantity: 2 });
  remember({ _kvnub: cart.guid });
  return cart;
}

const key = (name: string) => JSON.parse(stored.get(name) ?? '""');

/** "guest" or "signed in"; anything between them is a text that no test expects. */
function standing({ store }: App) {
  const { customerPK } = getUserInfo(store.getState());
  const signs = [key('loggedIn_access_token'), key('loggedIn_refresh_token'), key('_kvnemail'), customerPK];
  if (signs.every(Boolean)) return 'signed in';
  return signs.some(Boolean) ? 'half signed in' : 'guest';
}

beforeEach(freshStart);

test('a known member is back with basket, membership and the favourite that they tapped', async () => {
  guestCart();
  const app = startApp();
  app.store.dispatch(setLoginSource('Product'));
  app.store.dispatch(toggleSignUp({ action: 'fav', productcode: '77', type: 'ADD' }));
  await askForCode(app, MEMBER);
  expect(app.store.getState()).toMatchObject({
    signInSignUpReducer: { openSignUp: false },
    mobileEmailVerifyReducer: { openMobileEmailVerify: true, data: { signInMobile: `+91${MEMBER}` } },
  });

  await enterCode(app, MEMBER);
  await app.until(
    ({ loginSource, userFavReducer }) => !loginSource.source && userFavReducer.data.lastModifiedTime,
  );
  await app.until(hasTwoThings);
  expect(standing(app)).toBe('signed in');
  expect(app.store.getState()).toMatchObject({
    mobileEmailVerifyReducer: { openMobileEmailVerify: false },
    landingPageReducer: { data: { isLoyal: true } },
    loginOrWelcomePromptReducer: { data: { showWelcomePrompt: true } },
    personalisation: { geoUserSegmentData: { data: { segmentData: ['ALL', 'MEMBERSHIP'] } } },
  });
  expect(getUserFavResponse(app.store.getState())).toHaveProperty('77');
  expect(key('_kvnub')).toBe(world.carts[0]?.code);
  expect([key('_kvnmobile'), key('_kvzid'), key('USER_IS_MEMBER')]).toEqual([
    MEMBER,
    '6008830012345671',
    'true',
  ]);
  expect(holderOf(key('loggedIn_refresh_token'), 'refresh')).toBe(world.shoppers[0]);
  // The number and the code have done their work.
  expect(getMobileLoginReducerData(app.store.getState()).data).toEqual({});
});

test.each([
  { from: 'UberHome', mobile: EMPLOYEE, reloadsHome: true, looksAtPlace: false, invites: true },
  { from: 'Cart', mobile: EMPLOYEE, reloadsHome: true, looksAtPlace: true, invites: false },
  { from: 'membership', mobile: EMPLOYEE, reloadsHome: true, looksAtPlace: false, invites: false },
  { from: 'Product', mobile: EMPLOYEE, reloadsHome: true, looksAtPlace: false, invites: true },
  { from: 'Product', mobile: MEMBER, reloadsHome: true, looksAtPlace: false, invites: false },
])('what follows a sign-in: %j', async ({ from, mobile, reloadsHome, looksAtPlace, invites }) => {
  remember({ USER_IS_MEMBER: 'true' });
  const app = startApp();
  app.store.dispatch(configRequestSuccess({ config: true, showMembershipInfoModalOnLogin: true }));
  app.store.dispatch(setLoginSource(from));
  await askForCode(app, mobile);
  await enterCode(app, mobile);
  await app.until(({ loginSource }) => !loginSource.source);

  const { uberHomePageReducer, showMembershipInfoModalReducer, personalisation } = app.store.getState();
  expect({
    reloadsHome: uberHomePageReducer.shouldReloadPage,
    looksAtPlace: personalisation.geoSegmentData.error !== null,
    invites: showMembershipInfoModalReducer.show,
  }).toEqual({ reloadsHome, looksAtPlace, invites });
  expect(key('USER_IS_MEMBER')).toBe(mobile === MEMBER ? 'true' : '');
  expect(await getUserStatusDetails()).toMatchObject({ _kvnmobile: mobile, _kvnuemp: mobile === EMPLOYEE });
  await waitFor(async () =>
    expect(await sdkEvents('MOBILE_LOGGED_IN')).toMatchObject([
      { data: { isCheckoutFlow: from === 'Cart' } },
    ]),
  );
});

test.each([
  ['an address of their own', 'tara@mail.test', 'tara@mail.test', 'linked'],
  ['no address', false, `${NEW}@mobile-login.example`, 'skipped'],
  ['an address that an account has', 'meera.nair@mail.test', `${NEW}@mobile-login.example`, 'linked'],
] as const)('a new shopper with %s registers', async (_, customerEmail, uid, linkStatus) => {
  guestCart();
  remember({ 'unbxd.visitId': 'last visit' });
  const app = startApp();
  await askForCode(app, NEW);
  await enterCode(app, NEW);
  expect(standing(app)).toBe('guest');
  expect(app.store.getState().emailVerifyReducer.openEmailVerify).toBe(true);

  await register(app, customerEmail);
  expect(standing(app)).toBe('signed in');
  expect(getUserInfo(app.store.getState())).toMatchObject({ uid, firstName: 'Tara' });
  expect(app.store.getState().emailVerifyReducer.openEmailVerify).toBe(false);
  await app.until(hasTwoThings);
  const [request] = await received('registerUser');
  expect(request?.headers).toMatchObject(FROM_SCRIPT);
  expect(JSON.parse(request?.body ?? '')).toEqual({
    ...names,
    ...(customerEmail && { customerEmail }),
    signInMobile: `+91${NEW}`,
    mobileOTP: CODE,
  });
  const told = () => sdkEvents('MOBILE_LOGGED_IN');
  await waitFor(async () => expect(await told()).toMatchObject([{ data: { linkStatus } }]));
  expect(key('unbxd.visitId')).not.toBe('last visit');
  const toMarketing = (await sdkEvents()).flatMap(({ sdk, name }) => (sdk === 'moengage' ? [name] : []));
  expect([...new Set(toMarketing)]).toEqual([
    'identify',
    'setAttribute',
    'VIEWED_MOBILE_ONBOARDING_COMPLETE',
    'MOBILE_LOGGED_IN',
  ]);
});

test.each([
  ['9000000011', 'MOBILE_LOGIN_RESEND_OTP_REQUEST_LIMIT_EXCEEDED'],
  ['9000000012', 'USER_ACCOUNT_DISABLED'],
  ['9000000013', 'ACCOUNT_DELETION_REQUESTED'],
])('%s gets no code, and the form learns why', async (mobile, message) => {
  const app = startApp();
  await askForCode(app, mobile);
  expect(getMobileLoginReducerData(app.store.getState()).error).toEqual({
    res: { status: 'failure', message },
  });
  expect(app.store.getState().mobileEmailVerifyReducer.openMobileEmailVerify).toBe(false);
});

test('a shopper may mistype a code three times, then needs a new one', async () => {
  const app = startApp();
  await askForCode(app, MEMBER);
  const outcomes: unknown[] = [];
  for (const code of ['00000', '1', '2', '3', CODE]) outcomes.push(await enterCode(app, MEMBER, code));
  const wrong = 'WRONG_OTP_FOR_MOBILE_NUMBER_VERIFICATION';
  expect(outcomes).toEqual([
    'EXPIRED_OTP_FOR_MOBILE_NUMBER_VERIFICATION',
    wrong,
    wrong,
    wrong,
    'MOBILE_LOGIN_VERIFY_OTP_VERIFICATION_LIMIT_EXCEEDED',
  ]);
  expect(standing(app)).toBe('guest');
  await askForCode(app, MEMBER);
  await enterCode(app, MEMBER);
  expect(standing(app)).toBe('signed in');
});

describe('a line that breaks', () => {
  const moments = ['before', 'after'] as const;
  const each = (...requests: string[]) =>
    requests.flatMap((match) => moments.map((drop) => ({ match, drop })));

  /** From wherever the shopper stands: the code can be entered once its page is open. */
  async function goOn(app: App) {
    const isCodeSent = () => app.store.getState().mobileEmailVerifyReducer.openMobileEmailVerify;
    if (!isCodeSent()) await askForCode(app, MEMBER);
    if (isCodeSent()) await enterCode(app, MEMBER);
  }

  /** What a guest had in the basket is still there, or waits in their account. */
  const nothingIsLost = () =>
    expect(world.carts.flatMap(({ entries }) => entries)).toEqual([{ code: '1', quantity: 2 }]);

  test.each(
    each('sendOTP', 'verifyMobileOTP', 'users/current/carts?', 'users/current?', '/segments', 'landingPage'),
  )('$drop the work of $match leaves a guest who can try again', async (cut) => {
    const cart = guestCart();
    const app = startApp();
    await fault(cut);
    await goOn(app);
    expect(standing(app)).toBe('guest');
    nothingIsLost();
    expect(key('_kvnub')).toBe(cart.guid);

    await goOn(app);
    expect(standing(app)).toBe('signed in');
    await app.until(hasTwoThings);
  });

  test.each(each('toMergeCartGuid'))(
    "$drop the guest's basket has joined the shopper's own costs neither of them",
    async (cut) => {
      guestCart();
      const app = startApp();
      await fault(cut);
      await goOn(app);
      expect(standing(app)).toBe('signed in');
      nothingIsLost();
      await app.until(hasTwoThings);
    },
  );

  test.each(each('registerUser', 'landingPage'))(
    '$drop the work of $match leaves a new shopper who can try again',
    async (cut) => {
      guestCart();
      const app = startApp();
      await askForCode(app, NEW);
      await enterCode(app, NEW);
      await fault(cut);
      await register(app, false);
      expect(standing(app)).toBe('guest');
      nothingIsLost();

      await register(app, false);
      expect(standing(app)).toBe('signed in');
      expect(world.shoppers.filter(({ signInMobile }) => signInMobile === `+91${NEW}`)).toHaveLength(1);
    },
  );
});

test.each([
  ['signs in', {}],
  ['fails', { status: 500 }],
])('an older attempt that %s later changes nothing', async (_, result) => {
  const app = startApp();
  await fault({ match: 'verifyMobileOTP', ...result });
  const answerArrives = hold('verifyMobileOTP');
  app.store.dispatch(mobileEmailVerifyOtp({ signInMobile: `+91${MEMBER}`, mobileOTP: CODE }));
  await waitFor(async () => expect(await received('verifyMobileOTP')).toHaveLength(1), { interval: 1 });
  await askForCode(app, EMPLOYEE);
  await enterCode(app, EMPLOYEE);
  await answerArrives();
  expect(standing(app)).toBe('signed in');
  expect(getUserInfo(app.store.getState()).signInMobile).toBe(`+91${EMPLOYEE}`);
});

test('whoever closes the page while their code is checked stays a guest', async () => {
  const cart = guestCart();
  const app = startApp();
  await askForCode(app, MEMBER);
  const answerArrives = hold('verifyMobileOTP');
  const entered = enterCode(app, MEMBER);
  await waitFor(async () => expect(await received('verifyMobileOTP')).toHaveLength(1), { interval: 1 });
  app.store.dispatch(mobileLoginClear());
  await entered;
  await answerArrives();
  expect([standing(app), key('_kvnub')]).toEqual(['guest', cart.guid]);
});

test('whoever closes the page while their code is sent is not asked for it', async () => {
  const { store } = startApp();
  const answerArrives = hold('sendOTP');
  store.dispatch(mobileLogin({ signInMobile: MEMBER }));
  await waitFor(async () => expect(await received('sendOTP')).toHaveLength(1), { interval: 1 });
  store.dispatch(mobileLoginClear());
  await answerArrives();
  expect(store.getState().mobileEmailVerifyReducer.openMobileEmailVerify).toBe(false);
});

test('whoever signs out as soon as they can is not brought back by what comes late', async () => {
  const app = startApp();
  await askForCode(app, MEMBER);
  const answerArrives = hold('entry-count');
  const entered = enterCode(app, MEMBER);
  await waitFor(() => expect(key('loggedIn_access_token')).not.toBe(''), { interval: 1 });
  app.store.dispatch(logout({}));
  await app.until(({ logoutReducer }) => logoutReducer.fetched);
  await entered;
  await answerArrives();
  expect(standing(app)).toBe('guest');
});

test('a guest who has begun anew while they were being registered is done all the same', async () => {
  const app = startApp();
  const { store, until } = app;
  await askForCode(app, NEW);
  await enterCode(app, NEW);
  await fault({ match: 'registerUser', delayMs: 60 });
  const registered = register(app, false);
  store.dispatch(closeEmailVerify());
  store.dispatch(toggleSignUp());
  await registered;
  await until(({ signInSignUpReducer }) => !signInSignUpReducer.openSignUp);
  expect(standing(app)).toBe('signed in');
});

test("what is answered late about the guest is not taken for the shopper's", async () => {
  const app = startApp();
  await askForCode(app, MEMBER);
  await fault({ match: '/segments', status: 200, body: { segmentData: ['GUEST'] } });
  const answerArrives = hold('/segments');
  app.store.dispatch(personalisationGetGeoUserSegment({}));
  await waitFor(async () => expect(await received('/segments')).toHaveLength(1), { interval: 1 });
  await enterCode(app, MEMBER);
  await answerArrives();
  expect(getGeoUserSegmentData(app.store.getState())).toEqual(['ALL', 'MEMBERSHIP']);
});

test('a phone that keeps no session leaves a guest with their basket', async () => {
  const cart = guestCart();
  const app = startApp();
  await askForCode(app, MEMBER);
  const full = jest.spyOn(textStorage, 'write').mockRejectedValue(new Error('Full'));
  await enterCode(app, MEMBER);
  full.mockRestore();
  expect(standing(app)).toBe('guest');
  expect(key('_kvnub')).toBe(cart.guid);
  expect(world.carts).toContain(cart);
});

test('an address that was skipped while it was looked up is not taken', async () => {
  const { store } = startApp();
  const look = { customerEmail: 'tara@mail.test', signInMobile: `+91${NEW}` };
  await fault({ match: 'checkUserEmailExists', times: 2, delayMs: 20 });
  store.dispatch(checkEmailInit());
  store.dispatch(checkEmail(look));
  store.dispatch(checkEmailclear());
  await signIn.checkEmail(look);
  expect(getCheckEmailReducerData(store.getState())).toMatchObject({ fetched: false });
});

test.each([
  ['tara@mail.test', 'USER_PROFILE_NOT_EXISTS'],
  ['meera.nair@mail.test', 'USER_PROFILE_EXISTS_BUT_NOT_LINKED'],
  ['asha.menon@mail.test', 'MOBILE_ALREADY_ASSOCIATE_TO_ACCOUNT'],
])('%s is looked up: %s', async (customerEmail, message) => {
  const { store, until } = startApp();
  const look = { customerEmail, signInMobile: `+91${NEW}` };
  store.dispatch(checkEmail(look));
  await until((state) => getCheckEmailReducerData(state).fetched);
  expect(getCheckEmailReducerData(store.getState()).data).toEqual({ ...look, message });
  const [request] = await received('checkUserEmailExists');
  expect(request?.headers).toMatchObject(FROM_SCRIPT);
});

test('reports tell how each step went, and who has come', async () => {
  const app = startApp();
  await askForCode(app, MEMBER);
  app.store.dispatch(mobileLoginInit());
  app.store.dispatch(mobileLogin({ signInMobile: MEMBER, resendOtp: true }));
  await app.until((state) => getMobileLoginReducerData(state).fetched);
  await enterCode(app, MEMBER, '1');
  await fault({ match: 'users/current?', status: 500 });
  await enterCode(app, MEMBER);
  await enterCode(app, MEMBER);
  const steps = async () =>
    (await sdkEvents('mobileLogin')).map(({ data }) => [data.event_action, data.event_value]);
  await waitFor(async () =>
    expect(await steps()).toEqual([
      ['clicked resend otp', 1],
      ['entered login otp', 0],
      ['entered login otp', 0],
      ['entered login otp', 1],
      ['logged in', 1],
    ]),
  );
  await waitFor(async () => expect(await received('uid=uid-8796093054981')).toHaveLength(1));
});

test('a code is for the number given last, though the one before is answered later', async () => {
  const answerArrives = hold('sendOTP');
  const app = startApp();
  app.store.dispatch(mobileLogin({ signInMobile: NEW }));
  await waitFor(async () => expect(await received('sendOTP')).toHaveLength(1), { interval: 1 });
  await askForCode(app, MEMBER);
  await answerArrives();
  expect(app.store.getState().mobileEmailVerifyReducer.data?.signInMobile).toBe(`+91${MEMBER}`);
});

test('tokens, codes and numbers stay where they belong', async () => {
  const logged = (['log', 'error', 'warn'] as const).map((level) =>
    jest.spyOn(console, level).mockImplementation(),
  );
  const app = startApp();
  await askForCode(app, MEMBER);
  await fault({ match: 'landingPage', drop: 'before' });
  await enterCode(app, MEMBER);
  await enterCode(app, MEMBER);
  expect(standing(app)).toBe('signed in');

  const token = key('loggedIn_access_token');
  await waitFor(async () => expect(await sdkEvents('EVENT_LOGIN')).toHaveLength(1));
  const events = await sdkEvents();
  expect(JSON.stringify(app.store.getState())).not.toContain(token);
  expect(JSON.stringify(events)).not.toMatch(new RegExp(`${token}|\\b${CODE}\\b`));
  expect(JSON.stringify(events.filter(({ sdk }) => sdk === 'firebase'))).not.toContain(MEMBER);
  expect(JSON.stringify(logged.map(({ mock }) => mock.calls))).not.toMatch(
    new RegExp(`${token}|\\b${CODE}\\b|${MEMBER}`),
  );
  jest.restoreAllMocks();
});
