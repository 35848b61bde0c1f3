/** Workers for the web shop's own sign-in forms and its referral programme. The app has no screen that uses them. */
import type { UnknownAction } from 'redux';
import { call, put, type SagaGenerator } from 'typed-redux-saga';
import type { RequestGroup } from '@/config/actionGroup';
import {
  EMAILVERIFY_OTP,
  FACEBOOK_API,
  FORGOT_PASS_REQUEST,
  LINKUSER_API,
  LOGIN_API,
  REFERRAL_APPLY_REQUEST,
  REFERRAL_REQUEST,
  SEND_OTP,
  SENDEMAILOTP_API,
  SIGNUP_REQUEST,
  VERIFY_OTP,
  WEBVIEW_AUTHENTICATION,
} from '@/config/actionTypes';
import { cartApi } from '@/features/basket/api/cart';
import { cartRequestSuccess } from '@/features/basket/state/headerCart';
import { toApiFailure } from '@/services/http';
import { isRecord } from '@/services/records';
import {
  getAnonymousToken,
  getCurrentShopper,
  requestAsShopper,
  type Shopper,
} from '@/services/session/shopper';
import { closeSignUpSignIn, openSignUpFun } from '@/services/session/signInOverlay';
import {
  type UserDetails,
  userRequestFailure,
  userRequestInit,
  userRequestSuccess,
} from '@/services/session/user';
import { createRequestWorker, type StartAction, type Task, watch } from '@/services/workers';
import { getUserDetails } from '../api/signIn';
import * as web from '../api/webFlows';
import {
  clearEmailVerifyOtp,
  linkUserclear,
  openMobileVerify,
  openOtpVerify,
  sendEmailOtpclear,
  sendOtpDataClear,
} from '../state/accountLinking';
import { clearMobileEmailVerifyOtp, mobileLoginClear } from '../state/mobileLogin';
import { referralRequestFailure, referralRequestSuccess } from '../state/referral';
import { checkEmailclear, closeEmailVerify } from '../state/registration';
import {
  type SignUpRequest,
  type WebviewAuthenticationRequest,
  webviewAuthenticationFailure,
  webviewAuthenticationSuccess,
} from '../state/webSignIn';
import { reportSignInStep } from './reports';

type RequestFunction<Query, Response> = (query: Query, shopper: Shopper) => Promise<Response>;

const watchWebRequest = <Query, Response>(group: RequestGroup, send: RequestFunction<Query, Response>) =>
  watch(group.START, 'every', createRequestWorker(group, send));

/** Checks whether the web shop refused to link two accounts. Only the responses to link requests have a `status`. */
function isLinkRejected(response: unknown) {
  if (!isRecord(response) || !('status' in response)) return false;
  const isLinked = response.status === 'success' && response.uid;
  return !isLinked;
}

/** Reports the last step of linking a mobile number to an account. A linked shopper is also signed in. */
function reportAccountLink(step: string, isLinked: boolean) {
  reportSignInStep(step, isLinked);
  if (!isLinked) return;
  reportSignInStep('completed onboarding', true);
  reportSignInStep('logged in', true);
}

type Actions = readonly UnknownAction[];

interface SignInReports {
  /** Name of the step for analytics, if the form links two accounts. */
  step?: string;
  loginType?: string;
}

/**
 * Creates a watcher that sends a sign-in form, then loads the shopper's details. `getNextActions` returns the actions
 * that close the form and open the next one.
 */
const watchWebSignIn = <Query, Response>(
  group: RequestGroup,
  send: RequestFunction<Query, Response>,
  getNextActions: (user: UserDetails, query: Query, shopper: Shopper) => Actions | Promise<Actions>,
  { step, loginType }: SignInReports = {},
) => {
  function* loadUser(query: Query): SagaGenerator<void> {
    yield* put(userRequestInit());
    const user = yield* requestAsShopper(getUserDetails, {});
    const shopper = yield* getCurrentShopper();
    const nextActions = yield* call(async () => getNextActions(user, query, shopper));
    for (const action of nextActions) yield* put(action);
    yield* put(userRequestSuccess({ ...user, ...(loginType && { loginType }) }));
  }

  return watch(group.START, 'every', function* handleWebSignIn({ payload }: StartAction<Query>) {
    let isSignedIn = false;
    try {
      const response = yield* requestAsShopper(send, payload);
      yield* put({ type: group.FULFILLED, payload: response });
      if (!isLinkRejected(response)) {
        yield* loadUser(payload);
        isSignedIn = true;
      }
    } catch (error) {
      const failure = toApiFailure(error);
      yield* put({ type: group.REJECTED, payload: failure });
      yield* put(userRequestFailure(failure));
    }
    if (step) reportAccountLink(step, isSignedIn);
  });
};

/** Removes the password and the captcha, because the next page keeps this data in the store. */
const removeSecrets = ({ 'signup-password': _password, captcha: _captcha, ...rest }: SignUpRequest) => rest;

const watchReferral = watch(
  REFERRAL_REQUEST.START,
  'every',
  function* handleReferral({ payload }: StartAction<object>) {
    try {
      yield* put(referralRequestSuccess(yield* requestAsShopper(web.referralApi, payload)));
      yield* put(openSignUpFun());
    } catch (error) {
      yield* put(referralRequestFailure(toApiFailure(error)));
    }
  },
);

/** Signs the shopper in with a session of the web shop, if that session is still valid. */
const watchWebviewAuthentication = watch(
  WEBVIEW_AUTHENTICATION.START,
  'latest',
  function* handleWebviewAuthentication({ payload }: StartAction<WebviewAuthenticationRequest>) {
    const shopper = { user: 'current', token: payload.access_token } as const;
    try {
      yield* getAnonymousToken(payload);
      const response = yield* call(web.webviewAuthenticationApi, payload);
      if (!response.success) throw new Error('Authentication failed');
      yield* put(userRequestInit());
      yield* put(userRequestSuccess(yield* call(getUserDetails, {}, shopper)));
      yield* put(cartRequestSuccess(yield* call(cartApi, shopper)));
      yield* put(webviewAuthenticationSuccess(response));
    } catch (error) {
      const failure = toApiFailure(error);
      yield* put(webviewAuthenticationFailure(failure));
      yield* put(userRequestFailure(failure));
    }
  },
);

const CLOSE_LINK_STEPS = [linkUserclear(), clearMobileEmailVerifyOtp(), mobileLoginClear()];

export const webWatchers: readonly Task[] = [
  watchWebRequest(FORGOT_PASS_REQUEST, web.forgotPass),
  watchWebRequest(SEND_OTP, web.sendOtp),
  watchWebRequest(SENDEMAILOTP_API, web.sendEmailOtp),
  watch(
    REFERRAL_APPLY_REQUEST.START,
    'every',
    createRequestWorker(REFERRAL_APPLY_REQUEST, web.referralApplyApi, () => true),
  ),
  watchWebSignIn(VERIFY_OTP, web.verifyOtp, () => []),
  watchWebSignIn(FACEBOOK_API, web.facebook, () => [], { loginType: 'FB' }),
  watchWebSignIn(
    LOGIN_API,
    web.login,
    async (user, _request, shopper) => [
      cartRequestSuccess(await cartApi(shopper)),
      closeSignUpSignIn(),
      sendOtpDataClear(),
      ...(user.isMobileNumberVerificationRequired ? [openMobileVerify()] : []),
    ],
    { loginType: 'KVT' },
  ),
  watchWebSignIn(SIGNUP_REQUEST, web.signUp, (user, request) => [
    closeSignUpSignIn(),
    ...(user.isMobileNumberVerificationRequired ? [openOtpVerify(removeSecrets(request))] : []),
  ]),
  watchWebSignIn(LINKUSER_API, web.linkUser, () => [closeEmailVerify(), ...CLOSE_LINK_STEPS], {
    step: 'entered linking password',
  }),
  watchWebSignIn(
    EMAILVERIFY_OTP,
    web.emailVerifyOtp,
    () => [
      closeEmailVerify(),
      clearEmailVerifyOtp(),
      checkEmailclear(),
      sendEmailOtpclear(),
      ...CLOSE_LINK_STEPS,
    ],
    { step: 'entered forgot otp password' },
  ),
  watchReferral,
  watchWebviewAuthentication,
];
