/**
 * Handles requests for the sign-in forms and referrals of the web shop. No screen of the app sends them, but the app
 * and the web shop share these actions and their state.
 */
import type { UnknownAction } from 'redux';
import { call, put, type SagaGenerator } from 'typed-redux-saga';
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
import type { RequestActionTypes } from '@/config/createActionTypes';
import { findOrCreateCartApi } from '@/features/basket/api/cart';
import { storeCartIds } from '@/features/basket/state/headerCart';
import { toApiFailure } from '@/services/http';
import { isRecord } from '@/services/records';
import {
  getCurrentShopper,
  getOrRequestAnonymousToken,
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
import { createRequestWorker, type StartAction, type Watcher, watch } from '@/services/workers';
import { fetchUserDetails } from '../api/signIn';
import * as web from '../api/webFlows';
import {
  linkUserClear,
  openMobileVerify,
  openOtpVerify,
  sendEmailOtpClear,
  sendOtpClear,
  verifyEmailOtpClear,
} from '../state/accountLinking';
import { codeCheckClear, signInCodeClear } from '../state/mobileLogin';
import { referralRequestFailure, referralRequestSuccess } from '../state/referral';
import { checkEmailClear, closeEmailStep } from '../state/registration';
import {
  type SignUpRequest,
  type WebviewAuthenticationRequest,
  webviewAuthenticationFailure,
  webviewAuthenticationSuccess,
} from '../state/webSignIn';
import { reportCompletedStep, reportSignInStep } from './reports';

type RequestFunction<Query, Response> = (query: Query, shopper: Shopper) => Promise<Response>;

const watchFormRequest = <Query, Response>(
  types: RequestActionTypes,
  send: RequestFunction<Query, Response>,
) => watch(types.START, 'every', createRequestWorker(types, send));

/** Checks whether the web shop refused to link a mobile number to an account. */
function isAccountLinkingRejected(response: unknown) {
  // The responses to the other sign-in forms have no status.
  const isLinkResponse = isRecord(response) && 'status' in response;
  if (!isLinkResponse) return false;
  const isLinked = response.status === 'success' && response.uid;
  return !isLinked;
}

/** Reports the last step of linking a mobile number to an account. If it succeeds, the shopper is signed in too. */
function reportAccountLinking(step: string, isLinked: boolean) {
  reportSignInStep(step, { isSuccess: isLinked });
  if (!isLinked) return;
  reportCompletedStep('completed onboarding', { hasEmail: true });
  reportCompletedStep('logged in', { hasEmail: true });
}

type Actions = readonly UnknownAction[];

interface WebSignInOptions {
  /** Name of this step for analytics. Only set for forms that link a mobile number to an account. */
  linkStep?: string;
  /** Stored with the shopper's details. */
  loginType?: string;
}

/**
 * Creates a watcher that sends a sign-in form, loads the shopper's details, and then dispatches the actions that
 * `getNextActions` returns. These close the form and open the next one.
 */
const watchWebSignIn = <Form, Response>(
  types: RequestActionTypes,
  sendForm: RequestFunction<Form, Response>,
  getNextActions: (user: UserDetails, form: Form, shopper: Shopper) => Actions | Promise<Actions>,
  { linkStep, loginType }: WebSignInOptions = {},
) => {
  function* loadUserAndCloseForm(form: Form): SagaGenerator<void> {
    yield* put(userRequestInit());
    const user = yield* requestAsShopper(fetchUserDetails, {});
    const shopper = yield* getCurrentShopper();
    // Some forms load more data before they know the next actions, so wait for the result.
    const nextActions = yield* call(async () => getNextActions(user, form, shopper));
    for (const action of nextActions) yield* put(action);
    yield* put(userRequestSuccess({ ...user, ...(loginType && { loginType }) }));
  }

  return watch(types.START, 'every', function* handleWebSignIn({ payload: form }: StartAction<Form>) {
    let isSignedIn = false;
    try {
      const response = yield* requestAsShopper(sendForm, form);
      yield* put({ type: types.FULFILLED, payload: response });
      if (!isAccountLinkingRejected(response)) {
        yield* loadUserAndCloseForm(form);
        isSignedIn = true;
      }
    } catch (error) {
      const failure = toApiFailure(error);
      yield* put({ type: types.REJECTED, payload: failure });
      yield* put(userRequestFailure(failure));
    }
    if (linkStep) reportAccountLinking(linkStep, isSignedIn);
  });
};

/** Removes the password and the captcha from the sign-up form. The rest is kept in the store for the next form. */
const removeSecrets = ({ 'signup-password': _password, captcha: _captcha, ...rest }: SignUpRequest) => rest;

const watchReferral = watch(
  REFERRAL_REQUEST.START,
  'every',
  function* handleReferral({ payload }: StartAction<object>) {
    try {
      yield* put(referralRequestSuccess(yield* requestAsShopper(web.fetchReferralDiscount, payload)));
      yield* put(openSignUpFun());
    } catch (error) {
      yield* put(referralRequestFailure(toApiFailure(error)));
    }
  },
);

/** Signs the shopper in if their session in the web shop is still valid. */
const watchWebviewAuthentication = watch(
  WEBVIEW_AUTHENTICATION.START,
  'latest',
  function* handleWebviewAuthentication({ payload }: StartAction<WebviewAuthenticationRequest>) {
    const shopper = { user: 'current', token: payload.access_token } as const;
    try {
      yield* getOrRequestAnonymousToken(payload);
      const response = yield* call(web.fetchWebShopSessionStatus, payload);
      if (!response.success) throw new Error('Authentication failed');
      yield* put(userRequestInit());
      yield* put(userRequestSuccess(yield* call(fetchUserDetails, {}, shopper)));
      yield* put(storeCartIds(yield* call(findOrCreateCartApi, shopper)));
      yield* put(webviewAuthenticationSuccess(response));
    } catch (error) {
      const failure = toApiFailure(error);
      yield* put(webviewAuthenticationFailure(failure));
      yield* put(userRequestFailure(failure));
    }
  },
);

const CLOSE_LINK_FORMS = [linkUserClear(), codeCheckClear(), signInCodeClear()];

const shouldAlwaysRetry = () => true;

export const webWatchers: readonly Watcher[] = [
  watchFormRequest(FORGOT_PASS_REQUEST, web.requestPasswordReset),
  watchFormRequest(SEND_OTP, web.sendMobileOtp),
  watchFormRequest(SENDEMAILOTP_API, web.sendEmailOtp),
  watch(
    REFERRAL_APPLY_REQUEST.START,
    'every',
    createRequestWorker(REFERRAL_APPLY_REQUEST, web.fetchReferralEligibility, shouldAlwaysRetry),
  ),
  watchWebSignIn(VERIFY_OTP, web.verifyOtp, () => []),
  watchWebSignIn(FACEBOOK_API, web.signInWithFacebook, () => [], { loginType: 'FB' }),
  watchWebSignIn(
    LOGIN_API,
    web.login,
    async (user, _form, shopper) => [
      storeCartIds(await findOrCreateCartApi(shopper)),
      closeSignUpSignIn(),
      sendOtpClear(),
      ...(user.isMobileNumberVerificationRequired ? [openMobileVerify()] : []),
    ],
    { loginType: 'KVT' },
  ),
  watchWebSignIn(SIGNUP_REQUEST, web.signUp, (user, form) => [
    closeSignUpSignIn(),
    ...(user.isMobileNumberVerificationRequired ? [openOtpVerify(removeSecrets(form))] : []),
  ]),
  watchWebSignIn(LINKUSER_API, web.linkUser, () => [closeEmailStep(), ...CLOSE_LINK_FORMS], {
    linkStep: 'entered linking password',
  }),
  watchWebSignIn(
    EMAILVERIFY_OTP,
    web.verifyEmailOtp,
    () => [
      closeEmailStep(),
      verifyEmailOtpClear(),
      checkEmailClear(),
      sendEmailOtpClear(),
      ...CLOSE_LINK_FORMS,
    ],
    { linkStep: 'entered forgot otp password' },
  ),
  watchReferral,
  watchWebviewAuthentication,
];
