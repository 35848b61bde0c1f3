import { waitFor } from '@testing-library/react-native';
import type { UnknownAction } from 'redux';
import { getUserInfo } from '@/services/session/user';
import {
  getReceivedRequests,
  resetAppAndSandbox,
  setStoredValues,
  simulateFault,
  startApp,
} from '../../../../jest/app';
import { sandboxData } from '../../../../sandbox/sandboxData';
import { issueTokens } from '../../../../sandbox/tokens';
import { linkUser, sendEmailOtp, sendOtp, verifyEmailOtp, verifyOtp } from '../state/accountLinking';
import { referralApplyRequest, referralRequest } from '../state/referral';
import { facebookLogin, login, postForgotPass, signUp, webviewAuthentication } from '../state/webSignIn';

const emailOtpRequest = { signInMobile: '+919000000001', customerEmail: 'a@b.in' };
const linkRequest = { ...emailOtpRequest, mobileOTP: '12345' };
const newAccount = {
  email: 'a@b.in',
  'signup-password': 'p&s=1+2',
  captcha: 'c',
  mobileNumber: '9000000001',
  firstname: 'Tara',
  lastname: 'Rao',
};

async function startSignedIn() {
  setStoredValues({
    loggedIn_access_token: issueTokens(sandboxData.shoppers[0]).access_token,
    rnas: { userReducer: { data: { customerPK: 'before' } } },
  });
  const app = startApp();
  await app.restored;
  return app;
}

beforeEach(resetAppAndSandbox);

/** Requests, the actions that send them, and their bodies. */
const REQUESTS: [request: string, start: UnknownAction, body: string | object][] = [
  [
    'POST /in/en/j_spring_security_check',
    login({ email: 'a@b.in', password: 'p&s=1+2' }),
    'j_username=a%40b.in&j_password=p%26s%3D1%2B2',
  ],
  [
    'POST /in/en/login/json/register',
    signUp(newAccount),
    {
      email: 'a@b.in',
      pwd: 'p&s=1+2',
      subscribeNewsLetter: false,
      'g-recaptcha-response': 'c',
      mobileNumberField: '9000000001',
      mobileNumber: '+919000000001',
      firstName: 'Tara',
      lastName: 'Rao',
    },
  ],
  ['POST /in/en/login/pw/request/async', postForgotPass({ email: 'a@b.in' }), 'email=a%40b.in'],
  [
    'POST customer/login/facebook?appId=IPHONE&client_id=mobile_iphone',
    facebookLogin({ facebook_token: 'f' }),
    '',
  ],
  ['GET /in/en/my-account/user/mobile/requestOtp?mobileNumber=%2B919', sendOtp({ otp: '+919' }), ''],
  [
    'POST /in/en/my-account/user/mobile/verifyOtp',
    verifyOtp({ otp1: '1', otp2: '2', otp3: '3', otp4: '4', otp5: '5', mobileNumber: '+919' }),
    'otp=12345&mobileNumber=%2B919',
  ],
  ['POST /in/en/mobilelogin/forgetPassword', sendEmailOtp(emailOtpRequest), emailOtpRequest],
  [
    'POST /in/en/mobilelogin/linkUser',
    linkUser({ ...linkRequest, password: 'p', isOTPVerified: true }),
    { ...linkRequest, password: 'p', isOTPVerified: true },
  ],
  [
    'POST /in/en/mobilelogin/verifyEmailOTP',
    verifyEmailOtp({ ...linkRequest, forgetPasswordOTP: '1' }),
    { ...linkRequest, forgetPasswordOTP: '1' },
  ],
  ['GET referral/getReferralDiscount?appId=IPHONE', referralRequest({}), ''],
  [
    'GET users/a%40b.in/carts/1/..%2Fx/getUserReferralEligibility?appId=IPHONE',
    referralApplyRequest({ userId: 'a@b.in', cartId: '1', referralCode: '../x' }),
    '',
  ],
  [
    'GET hybrid?appId=w&uiel=w',
    webviewAuthentication({ token: 't', access_token: 'a', webViewAppId: 'w', cookies: {} }),
    '',
  ],
];
test.each(REQUESTS)('the request %s is sent with the right body', async (request, start, body) => {
  const { store } = startApp();
  const [method, path = ''] = request.split(' ');
  await simulateFault({ match: path, status: 200, body: {} });
  store.dispatch(start);
  await waitFor(async () => expect(await getReceivedRequests(path)).toHaveLength(1));
  const [sent] = await getReceivedRequests(path);
  expect(sent?.method).toBe(method);
  expect(typeof body === 'string' ? sent?.body : JSON.parse(sent?.body ?? '')).toEqual(body);
});

test.each([
  [
    'if a number is linked to an account, the details of that account are loaded',
    { status: 'success', uid: 'a' },
    '8796093054981',
  ],
  [
    "if a number can't be linked to an account, the shopper's details stay the same",
    { status: 'failure', message: 'WRONG_PASSWORD' },
    'before',
  ],
])('%s', async (_, body, customerPK) => {
  const { store, until } = await startSignedIn();
  await simulateFault({ match: 'verifyEmailOTP', status: 200, body });
  store.dispatch(verifyEmailOtp({ ...linkRequest, forgetPasswordOTP: '1' }));
  await until(({ emailVerifyOtpReducer: { data }, userReducer }) => userReducer.fetched || 'message' in data);
  expect(getUserInfo(store.getState()).customerPK).toBe(customerPK);
});

test.each<[string, UnknownAction, string, string]>([
  ['a password', login({ email: 'a@b.in', password: 'p' }), 'j_spring_security_check', 'KVT'],
  ['Facebook', facebookLogin({ facebook_token: 'f' }), 'login/facebook', 'FB'],
])('the login type is stored after a sign-in with %s', async (_, start, path, loginType) => {
  const { store, until } = await startSignedIn();
  await simulateFault({ match: path, status: 200, body: {} });
  store.dispatch(start);
  await until((state) => getUserInfo(state).loginType === loginType);
});

test('after a sign-up, the next form gets the account data without the password', async () => {
  const { store, until } = startApp();
  await simulateFault({ match: 'login/json/register', status: 200, body: {} });
  const user = { uid: 'a', isMobileNumberVerificationRequired: true };
  await simulateFault({ match: 'users/current?', status: 200, body: user });
  store.dispatch(signUp(newAccount));
  await until(({ userReducer }) => userReducer.fetched);
  const { openMobileVerify, data } = store.getState().mobileVerifyReducer;
  expect(openMobileVerify).toBe(true);
  expect(data).toEqual({ email: 'a@b.in', mobileNumber: '9000000001', firstname: 'Tara', lastname: 'Rao' });
});
