/** The web shop's own ways to sign in, and its referral programme. No phone screen starts them. */
import type { UnknownAction } from 'redux';
import { call, put } from 'typed-redux-saga';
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
import { reportStep } from './reports';

type Ask<Query, Answer> = (query: Query, shopper: Shopper) => Promise<Answer>;

const webRequest = <Query, Answer>(group: RequestGroup, ask: Ask<Query, Answer>) =>
  watch(group.START, 'every', createRequestWorker(group, ask));

/** Only the answer to a link tells whether it came about. */
const isRefusal = (answer: unknown) =>
  isRecord(answer) && 'status' in answer && !(answer.status === 'success' && answer.uid);

/** What analytics call the last step of a link, and what follows it. */
function reportLink(step: string, isLinked: boolean) {
  reportStep(step, isLinked);
  if (!isLinked) return;
  reportStep('completed onboarding', true);
  reportStep('logged in', true);
}

type Actions = readonly UnknownAction[];

/** Signs in by `ask` and loads the shopper's record. `next` closes what led here and opens what follows. */
const webSignIn = <Query, Answer>(
  group: RequestGroup,
  ask: Ask<Query, Answer>,
  next: (user: UserDetails, query: Query, shopper: Shopper) => Actions | Promise<Actions>,
  { step, loginType }: { step?: string; loginType?: string } = {},
) =>
  watch(group.START, 'every', function* handleWebSignIn({ payload }: StartAction<Query>) {
    let isSignedIn = false;
    try {
      const answer = yield* requestAsShopper(ask, payload);
      yield* put({ type: group.FULFILLED, payload: answer });
      if (!isRefusal(answer)) {
        yield* put(userRequestInit());
        const user = yield* requestAsShopper(getUserDetails, {});
        const shopper = yield* getCurrentShopper();
        for (const action of yield* call(async () => next(user, payload, shopper))) yield* put(action);
        yield* put(userRequestSuccess({ ...user, ...(loginType && { loginType }) }));
        isSignedIn = true;
      }
    } catch (error) {
      const failure = toApiFailure(error);
      yield* put({ type: group.REJECTED, payload: failure });
      yield* put(userRequestFailure(failure));
    }
    if (step) reportLink(step, isSignedIn);
  });

/** The copy that the next page gets holds no secret. */
const withoutSecrets = ({ 'signup-password': _password, captcha: _captcha, ...rest }: SignUpRequest) => rest;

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

/** Takes over a session of the web shop, if it is alive. */
const watchWebviewAuthentication = watch(
  WEBVIEW_AUTHENTICATION.START,
  'latest',
  function* handleWebviewAuthentication({ payload }: StartAction<WebviewAuthenticationRequest>) {
    const shopper = { user: 'current', token: payload.access_token } as const;
    try {
      yield* getAnonymousToken(payload);
      const answer = yield* call(web.webviewAuthenticationApi, payload);
      if (!answer.success) throw new Error('Authentication failed');
      yield* put(userRequestInit());
      yield* put(userRequestSuccess(yield* call(getUserDetails, {}, shopper)));
      yield* put(cartRequestSuccess(yield* call(cartApi, shopper)));
      yield* put(webviewAuthenticationSuccess(answer));
    } catch (error) {
      const failure = toApiFailure(error);
      yield* put(webviewAuthenticationFailure(failure));
      yield* put(userRequestFailure(failure));
    }
  },
);

const linkClosings = [linkUserclear(), clearMobileEmailVerifyOtp(), mobileLoginClear()];

export const webWatchers: readonly Task[] = [
  webRequest(FORGOT_PASS_REQUEST, web.forgotPass),
  webRequest(SEND_OTP, web.sendOtp),
  webRequest(SENDEMAILOTP_API, web.sendEmailOtp),
  watch(
    REFERRAL_APPLY_REQUEST.START,
    'every',
    createRequestWorker(REFERRAL_APPLY_REQUEST, web.referralApplyApi, () => true),
  ),
  webSignIn(VERIFY_OTP, web.verifyOtp, () => []),
  webSignIn(FACEBOOK_API, web.facebook, () => [], { loginType: 'FB' }),
  webSignIn(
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
  webSignIn(SIGNUP_REQUEST, web.signUp, (user, request) => [
    closeSignUpSignIn(),
    ...(user.isMobileNumberVerificationRequired ? [openOtpVerify(withoutSecrets(request))] : []),
  ]),
  webSignIn(LINKUSER_API, web.linkUser, () => [closeEmailVerify(), ...linkClosings], {
    step: 'entered linking password',
  }),
  webSignIn(
    EMAILVERIFY_OTP,
    web.emailVerifyOtp,
    () => [
      closeEmailVerify(),
      clearEmailVerifyOtp(),
      checkEmailclear(),
      sendEmailOtpclear(),
      ...linkClosings,
    ],
    { step: 'entered forgot otp password' },
  ),
  watchReferral,
  watchWebviewAuthentication,
];
