import { BUILD_CONCEPT } from 'build:concept';
import { waitFor } from '@testing-library/react-native';
import { getFavouritesByCode } from '@/features/catalogue/state/favouriteCodes';
import { getUserSegments, userSegmentsRequest } from '@/features/location/state/userSegments';
import { configRequestSuccess } from '@/services/configuration/configSelectors';
import { logout } from '@/services/session/logout';
import { setLoginSource, toggleSignUp } from '@/services/session/signInOverlay';
import { getUserInfo } from '@/services/session/user';
import { readUserStatus } from '@/services/session/userStatus';
import type { RootState } from '@/shell/store/reducers';
import {
  getReceivedRequests,
  getSdkEvents,
  resetAppAndSandbox,
  setStoredValues,
  simulateFault,
  startApp,
} from '../../../../jest/app';
import { holdResponse } from '../../../../jest/holdResponse';
import { storedTexts, textStorage } from '../../../../jest/storage';
import { addCart, sandboxData } from '../../../../sandbox/sandboxData';
import { findTokenHolder } from '../../../../sandbox/tokens';
import * as signIn from '../api/signIn';
import {
  codeCheckInit,
  codeCheckRequest,
  getSignInCodeResponse,
  signInCodeClear,
  signInCodeInit,
  signInCodeRequest,
} from '../state/mobileLogin';
import {
  checkEmail,
  checkEmailClear,
  checkEmailInit,
  closeEmailStep,
  getEmailCheckResponse,
  registerNewUser,
  registerNewUserInit,
} from '../state/registration';

type App = ReturnType<typeof startApp>;

const MEMBER = '9876543210';
const EMPLOYEE = '9876543211';
const NEW_NUMBER = '9000000001';
const CODE = '12345';
const AJAX_HEADERS = { 'x-requested-with': 'XMLHttpRequest' };
const NAMES = { firstName: 'Tara', lastName: 'Rao', isKVZEnable: true };

const isIdle = ({ mobileEmailVerifyOtpReducer, registerNewUserReducer, userReducer }: RootState) =>
  !mobileEmailVerifyOtpReducer.fetching && !registerNewUserReducer.fetching && !userReducer.fetching;

async function requestCode({ store, until }: App, signInMobile: string) {
  store.dispatch(signInCodeInit());
  store.dispatch(signInCodeRequest({ signInMobile }));
  await until((state) => getSignInCodeResponse(state).fetched);
}

async function enterCode({ store, until }: App, signInMobile: string, mobileOTP = CODE) {
  store.dispatch(codeCheckInit());
  store.dispatch(codeCheckRequest({ signInMobile: `+91${signInMobile}`, mobileOTP }));
  await until(isIdle);
  return store.getState().mobileEmailVerifyOtpReducer.data.message;
}

async function register({ store, until }: App, customerEmail: string | false) {
  const { signInMobile = '', mobileOTP = '' } = getSignInCodeResponse(store.getState()).data;
  store.dispatch(registerNewUserInit());
  store.dispatch(registerNewUser({ ...NAMES, signInMobile, mobileOTP, customerEmail }));
  await until(isIdle);
}

const hasTwoItemsInCart = ({ headerCartReducer }: RootState) => headerCartReducer.data.totalUnitCount === 2;

/** Creates a guest's cart with two items. */
function createGuestCart() {
  const cart = addCart(BUILD_CONCEPT);
  cart.entries.push({ code: '1', quantity: 2 });
  setStoredValues({ _kvnub: cart.guid });
  return cart;
}

const readStored = (name: string) => JSON.parse(storedTexts.get(name) ?? '""');

/** Returns "half signed in" if only a part of the session is there, which no test expects. */
function getSignInStatus({ store }: App) {
  const { customerPK } = getUserInfo(store.getState());
  const sessionValues = [
    readStored('loggedIn_access_token'),
    readStored('loggedIn_refresh_token'),
    readStored('_kvnemail'),
    customerPK,
  ];
  if (sessionValues.every(Boolean)) return 'signed in';
  return sessionValues.some(Boolean) ? 'half signed in' : 'guest';
}

beforeEach(resetAppAndSandbox);

test('a member who signs in gets their cart, membership and the favourite they tapped', async () => {
  createGuestCart();
  const app = startApp();
  app.store.dispatch(setLoginSource('Product'));
  app.store.dispatch(toggleSignUp({ action: 'fav', productcode: '77', type: 'ADD' }));
  await requestCode(app, MEMBER);
  expect(app.store.getState()).toMatchObject({
    signInSignUpReducer: { openSignUp: false },
    mobileEmailVerifyReducer: { openMobileEmailVerify: true, data: { signInMobile: `+91${MEMBER}` } },
  });

  await enterCode(app, MEMBER);
  await app.until(
    ({ loginSource, userFavReducer }) => !loginSource.source && userFavReducer.data.lastModifiedTime,
  );
  await app.until(hasTwoItemsInCart);
  expect(getSignInStatus(app)).toBe('signed in');
  expect(app.store.getState()).toMatchObject({
    mobileEmailVerifyReducer: { openMobileEmailVerify: false },
    landingPageReducer: { data: { isLoyal: true } },
    loginOrWelcomePromptReducer: { data: { showWelcomePrompt: true } },
    personalisation: { geoUserSegmentData: { data: { segmentData: ['ALL', 'MEMBERSHIP'] } } },
  });
  expect(getFavouritesByCode(app.store.getState())).toHaveProperty('77');
  expect(readStored('_kvnub')).toBe(sandboxData.carts[0]?.code);
  expect([readStored('_kvnmobile'), readStored('_kvzid'), readStored('USER_IS_MEMBER')]).toEqual([
    MEMBER,
    '6008830012345671',
    'true',
  ]);
  expect(findTokenHolder(readStored('loggedIn_refresh_token'), 'refresh')).toBe(sandboxData.shoppers[0]);
  // The number and the code aren't needed any more.
  expect(getSignInCodeResponse(app.store.getState()).data).toEqual({});
});

test.each([
  {
    title: 'on the home page, the membership is offered',
    from: 'UberHome',
    mobile: EMPLOYEE,
    reloadsHome: true,
    looksUpLocation: false,
    offersMembership: true,
  },
  {
    title: 'in the basket, the delivery location is looked up',
    from: 'Cart',
    mobile: EMPLOYEE,
    reloadsHome: true,
    looksUpLocation: true,
    offersMembership: false,
  },
  {
    title: "on the membership page, the membership isn't offered again",
    from: 'membership',
    mobile: EMPLOYEE,
    reloadsHome: true,
    looksUpLocation: false,
    offersMembership: false,
  },
  {
    title: 'on a product page, the membership is offered',
    from: 'Product',
    mobile: EMPLOYEE,
    reloadsHome: true,
    looksUpLocation: false,
    offersMembership: true,
  },
  {
    title: "of a member, the membership isn't offered",
    from: 'Product',
    mobile: MEMBER,
    reloadsHome: true,
    looksUpLocation: false,
    offersMembership: false,
  },
])('after a sign-in $title', async ({ from, mobile, reloadsHome, looksUpLocation, offersMembership }) => {
  setStoredValues({ USER_IS_MEMBER: 'true' });
  const app = startApp();
  app.store.dispatch(configRequestSuccess({ config: true, showMembershipInfoModalOnLogin: true }));
  app.store.dispatch(setLoginSource(from));
  await requestCode(app, mobile);
  await enterCode(app, mobile);
  await app.until(({ loginSource }) => !loginSource.source);

  const { uberHomePageReducer, showMembershipInfoModalReducer, personalisation } = app.store.getState();
  expect({
    reloadsHome: uberHomePageReducer.shouldReloadPage,
    looksUpLocation: personalisation.geoSegmentData.error !== null,
    offersMembership: showMembershipInfoModalReducer.show,
  }).toEqual({ reloadsHome, looksUpLocation, offersMembership });
  expect(readStored('USER_IS_MEMBER')).toBe(mobile === MEMBER ? 'true' : '');
  expect(await readUserStatus()).toMatchObject({ _kvnmobile: mobile, _kvnuemp: mobile === EMPLOYEE });
  await waitFor(async () =>
    expect(await getSdkEvents('MOBILE_LOGGED_IN')).toMatchObject([
      { data: { isCheckoutFlow: from === 'Cart' } },
    ]),
  );
});

test.each([
  ['their own email address', 'tara@mail.test', 'tara@mail.test', 'linked'],
  ['no email address', false, `${NEW_NUMBER}@mobile-login.example`, 'skipped'],
  [
    'the email address of another account',
    'meera.nair@mail.test',
    `${NEW_NUMBER}@mobile-login.example`,
    'linked',
  ],
] as const)('a new shopper can register with %s', async (_, customerEmail, uid, linkStatus) => {
  createGuestCart();
  setStoredValues({ 'unbxd.visitId': 'last visit' });
  const app = startApp();
  await requestCode(app, NEW_NUMBER);
  await enterCode(app, NEW_NUMBER);
  expect(getSignInStatus(app)).toBe('guest');
  expect(app.store.getState().emailVerifyReducer.openEmailVerify).toBe(true);

  await register(app, customerEmail);
  expect(getSignInStatus(app)).toBe('signed in');
  expect(getUserInfo(app.store.getState())).toMatchObject({ uid, firstName: 'Tara' });
  expect(app.store.getState().emailVerifyReducer.openEmailVerify).toBe(false);
  await app.until(hasTwoItemsInCart);
  const [request] = await getReceivedRequests('registerUser');
  expect(request?.headers).toMatchObject(AJAX_HEADERS);
  expect(JSON.parse(request?.body ?? '')).toEqual({
    ...NAMES,
    ...(customerEmail && { customerEmail }),
    signInMobile: `+91${NEW_NUMBER}`,
    mobileOTP: CODE,
  });
  const signInEvents = () => getSdkEvents('MOBILE_LOGGED_IN');
  await waitFor(async () => expect(await signInEvents()).toMatchObject([{ data: { linkStatus } }]));
  expect(readStored('unbxd.visitId')).not.toBe('last visit');
  const marketingEvents = (await getSdkEvents()).flatMap(({ sdk, name }) =>
    sdk === 'moengage' ? [name] : [],
  );
  expect([...new Set(marketingEvents)]).toEqual([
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
])('if the backend refuses to send a code to %s, the form gets the reason %s', async (mobile, message) => {
  const app = startApp();
  await requestCode(app, mobile);
  expect(getSignInCodeResponse(app.store.getState()).error).toEqual({
    res: { status: 'failure', message },
  });
  expect(app.store.getState().mobileEmailVerifyReducer.openMobileEmailVerify).toBe(false);
});

test('after three wrong codes, the shopper must request a new code', async () => {
  const app = startApp();
  await requestCode(app, MEMBER);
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
  expect(getSignInStatus(app)).toBe('guest');
  await requestCode(app, MEMBER);
  await enterCode(app, MEMBER);
  expect(getSignInStatus(app)).toBe('signed in');
});

describe('dropped connections', () => {
  const moments = ['before', 'after'] as const;
  const dropEach = (...requests: string[]) =>
    requests.flatMap((match) => moments.map((drop) => ({ match, drop })));

  /** Requests a code unless its form is open already, then enters the code. */
  async function continueSignIn(app: App) {
    const isCodeSent = () => app.store.getState().mobileEmailVerifyReducer.openMobileEmailVerify;
    if (!isCodeSent()) await requestCode(app, MEMBER);
    if (isCodeSent()) await enterCode(app, MEMBER);
  }

  /** The items are either in the guest's cart or in the cart of their account. */
  const expectNoItemLost = () =>
    expect(sandboxData.carts.flatMap(({ entries }) => entries)).toEqual([{ code: '1', quantity: 2 }]);

  test.each(
    dropEach(
      'sendOTP',
      'verifyMobileOTP',
      'users/current/carts?',
      'users/current?',
      '/segments',
      'landingPage',
    ),
  )('if the connection drops $drop the request "$match" is handled, the guest can retry', async (cut) => {
    const cart = createGuestCart();
    const app = startApp();
    await simulateFault(cut);
    await continueSignIn(app);
    expect(getSignInStatus(app)).toBe('guest');
    expectNoItemLost();
    expect(readStored('_kvnub')).toBe(cart.guid);

    await continueSignIn(app);
    expect(getSignInStatus(app)).toBe('signed in');
    await app.until(hasTwoItemsInCart);
  });

  test.each(dropEach('toMergeCartGuid'))(
    'if the connection drops $drop the carts are merged, no item is lost',
    async (cut) => {
      createGuestCart();
      const app = startApp();
      await simulateFault(cut);
      await continueSignIn(app);
      expect(getSignInStatus(app)).toBe('signed in');
      expectNoItemLost();
      await app.until(hasTwoItemsInCart);
    },
  );

  test.each(dropEach('registerUser', 'landingPage'))(
    'if the connection drops $drop the request "$match" is handled, a new shopper can retry',
    async (cut) => {
      createGuestCart();
      const app = startApp();
      await requestCode(app, NEW_NUMBER);
      await enterCode(app, NEW_NUMBER);
      await simulateFault(cut);
      await register(app, false);
      expect(getSignInStatus(app)).toBe('guest');
      expectNoItemLost();

      await register(app, false);
      expect(getSignInStatus(app)).toBe('signed in');
      expect(
        sandboxData.shoppers.filter(({ signInMobile }) => signInMobile === `+91${NEW_NUMBER}`),
      ).toHaveLength(1);
    },
  );
});

test.each([
  ['succeeds', {}],
  ['fails', { status: 500 }],
])("if an older sign-in %s late, it doesn't replace the newer sign-in", async (_, result) => {
  const app = startApp();
  await simulateFault({ match: 'verifyMobileOTP', ...result });
  const deliverResponse = holdResponse('verifyMobileOTP');
  app.store.dispatch(codeCheckRequest({ signInMobile: `+91${MEMBER}`, mobileOTP: CODE }));
  await waitFor(async () => expect(await getReceivedRequests('verifyMobileOTP')).toHaveLength(1), {
    interval: 1,
  });
  await requestCode(app, EMPLOYEE);
  await enterCode(app, EMPLOYEE);
  await deliverResponse();
  expect(getSignInStatus(app)).toBe('signed in');
  expect(getUserInfo(app.store.getState()).signInMobile).toBe(`+91${EMPLOYEE}`);
});

test('if the shopper closes the form while their code is checked, they stay a guest', async () => {
  const cart = createGuestCart();
  const app = startApp();
  await requestCode(app, MEMBER);
  const deliverResponse = holdResponse('verifyMobileOTP');
  const entered = enterCode(app, MEMBER);
  await waitFor(async () => expect(await getReceivedRequests('verifyMobileOTP')).toHaveLength(1), {
    interval: 1,
  });
  app.store.dispatch(signInCodeClear());
  await entered;
  await deliverResponse();
  expect([getSignInStatus(app), readStored('_kvnub')]).toEqual(['guest', cart.guid]);
});

test("the code form doesn't open if the shopper closes the sign-in while the code is sent", async () => {
  const { store } = startApp();
  const deliverResponse = holdResponse('sendOTP');
  store.dispatch(signInCodeRequest({ signInMobile: MEMBER }));
  await waitFor(async () => expect(await getReceivedRequests('sendOTP')).toHaveLength(1), { interval: 1 });
  store.dispatch(signInCodeClear());
  await deliverResponse();
  expect(store.getState().mobileEmailVerifyReducer.openMobileEmailVerify).toBe(false);
});

test('if the shopper signs out right after the sign-in, they stay signed out', async () => {
  const app = startApp();
  await requestCode(app, MEMBER);
  const deliverResponse = holdResponse('entry-count');
  const entered = enterCode(app, MEMBER);
  await waitFor(() => expect(readStored('loggedIn_access_token')).not.toBe(''), { interval: 1 });
  app.store.dispatch(logout({}));
  await app.until(({ logoutReducer }) => logoutReducer.fetched);
  await entered;
  await deliverResponse();
  expect(getSignInStatus(app)).toBe('guest');
});

test('a registration succeeds even if the shopper goes back to the first step meanwhile', async () => {
  const app = startApp();
  const { store, until } = app;
  await requestCode(app, NEW_NUMBER);
  await enterCode(app, NEW_NUMBER);
  await simulateFault({ match: 'registerUser', delayMs: 60 });
  const registered = register(app, false);
  store.dispatch(closeEmailStep());
  store.dispatch(toggleSignUp());
  await registered;
  await until(({ signInSignUpReducer }) => !signInSignUpReducer.openSignUp);
  expect(getSignInStatus(app)).toBe('signed in');
});

test("a late response for the guest doesn't replace the segments of the signed-in shopper", async () => {
  const app = startApp();
  await requestCode(app, MEMBER);
  await simulateFault({ match: '/segments', status: 200, body: { segmentData: ['GUEST'] } });
  const deliverResponse = holdResponse('/segments');
  app.store.dispatch(userSegmentsRequest({}));
  await waitFor(async () => expect(await getReceivedRequests('/segments')).toHaveLength(1), { interval: 1 });
  await enterCode(app, MEMBER);
  await deliverResponse();
  expect(getUserSegments(app.store.getState())).toEqual(['ALL', 'MEMBERSHIP']);
});

test("a guest keeps their cart if the phone can't store the session", async () => {
  const cart = createGuestCart();
  const app = startApp();
  await requestCode(app, MEMBER);
  const fullStorage = jest.spyOn(textStorage, 'write').mockRejectedValue(new Error('Full'));
  await enterCode(app, MEMBER);
  fullStorage.mockRestore();
  expect(getSignInStatus(app)).toBe('guest');
  expect(readStored('_kvnub')).toBe(cart.guid);
  expect(sandboxData.carts).toContain(cart);
});

test("if the shopper skips the email step during the check, the email address isn't stored", async () => {
  const { store } = startApp();
  const request = { customerEmail: 'tara@mail.test', signInMobile: `+91${NEW_NUMBER}` };
  await simulateFault({ match: 'checkUserEmailExists', times: 2, delayMs: 20 });
  store.dispatch(checkEmailInit());
  store.dispatch(checkEmail(request));
  store.dispatch(checkEmailClear());
  await signIn.checkEmail(request);
  expect(getEmailCheckResponse(store.getState())).toMatchObject({ fetched: false });
});

test.each([
  ['tara@mail.test', 'USER_PROFILE_NOT_EXISTS'],
  ['meera.nair@mail.test', 'USER_PROFILE_EXISTS_BUT_NOT_LINKED'],
  ['asha.menon@mail.test', 'MOBILE_ALREADY_ASSOCIATE_TO_ACCOUNT'],
])('the check of the email address %s returns %s', async (customerEmail, message) => {
  const { store, until } = startApp();
  const request = { customerEmail, signInMobile: `+91${NEW_NUMBER}` };
  store.dispatch(checkEmail(request));
  await until((state) => getEmailCheckResponse(state).fetched);
  expect(getEmailCheckResponse(store.getState()).data).toEqual({ ...request, message });
  const [sent] = await getReceivedRequests('checkUserEmailExists');
  expect(sent?.headers).toMatchObject(AJAX_HEADERS);
});

test('analytics gets the result of each sign-in step, and the search service gets the shopper', async () => {
  const app = startApp();
  await requestCode(app, MEMBER);
  app.store.dispatch(signInCodeInit());
  app.store.dispatch(signInCodeRequest({ signInMobile: MEMBER, resendOtp: true }));
  await app.until((state) => getSignInCodeResponse(state).fetched);
  await enterCode(app, MEMBER, '1');
  await simulateFault({ match: 'users/current?', status: 500 });
  await enterCode(app, MEMBER);
  await enterCode(app, MEMBER);
  const steps = async () =>
    (await getSdkEvents('mobileLogin')).map(({ data }) => [data.event_action, data.event_value]);
  await waitFor(async () =>
    expect(await steps()).toEqual([
      ['clicked resend otp', 1],
      ['entered login otp', 0],
      ['entered login otp', 0],
      ['entered login otp', 1],
      ['logged in', 1],
    ]),
  );
  await waitFor(async () => expect(await getReceivedRequests('uid=uid-8796093054981')).toHaveLength(1));
});

test('the code form shows the latest number, even if the response for an older one is late', async () => {
  const deliverResponse = holdResponse('sendOTP');
  const app = startApp();
  app.store.dispatch(signInCodeRequest({ signInMobile: NEW_NUMBER }));
  await waitFor(async () => expect(await getReceivedRequests('sendOTP')).toHaveLength(1), { interval: 1 });
  await requestCode(app, MEMBER);
  await deliverResponse();
  expect(app.store.getState().mobileEmailVerifyReducer.data?.signInMobile).toBe(`+91${MEMBER}`);
});

test("tokens, codes and phone numbers don't leak into the store, analytics or logs", async () => {
  const logged = (['log', 'error', 'warn'] as const).map((level) =>
    jest.spyOn(console, level).mockImplementation(),
  );
  const app = startApp();
  await requestCode(app, MEMBER);
  await simulateFault({ match: 'landingPage', drop: 'before' });
  await enterCode(app, MEMBER);
  await enterCode(app, MEMBER);
  expect(getSignInStatus(app)).toBe('signed in');

  const token = readStored('loggedIn_access_token');
  await waitFor(async () => expect(await getSdkEvents('EVENT_LOGIN')).toHaveLength(1));
  const events = await getSdkEvents();
  expect(JSON.stringify(app.store.getState())).not.toContain(token);
  expect(JSON.stringify(events)).not.toMatch(new RegExp(`${token}|\\b${CODE}\\b`));
  expect(JSON.stringify(events.filter(({ sdk }) => sdk === 'firebase'))).not.toContain(MEMBER);
  expect(JSON.stringify(logged.map(({ mock }) => mock.calls))).not.toMatch(
    new RegExp(`${token}|\\b${CODE}\\b|${MEMBER}`),
  );
  jest.restoreAllMocks();
});
