import { toApiFailure } from '@/services/http';
import { logoutHideLoader, logoutInit, logoutSuccess } from '@/services/session/logout';
import {
  closeSignUpSignIn,
  getSignInSignUpReducer,
  getSignInSignUpReducerData,
  openSignUpFun,
  toggleSignUp,
} from '@/services/session/signInOverlay';
import { getUserResponse, userRequestInitState, userRequestSuccess } from '@/services/session/user';
import { stateAfter, type Transition } from '../../../../jest/state';
import {
  closeMobileEmailVerify,
  getMobileEmailVerifyReducerData,
  openMobileEmailOtpVerify,
} from './mobileLogin';
import {
  checkEmailFailure,
  checkEmailInit,
  checkEmailSuccess,
  getCheckEmailReducerData,
} from './registration';
import { forgotPassFailure, forgotPassInit, forgotPassSuccess, loginFailure, loginInit } from './webSignIn';

const favourite = { action: 'fav', productcode: '7' } as const;
const noConnection = toApiFailure(new Error());
const sentOtp = openMobileEmailOtpVerify({ signInMobile: '+919876543210' });
const foundEmail = checkEmailSuccess({ customerEmail: 'a@b.in' });

test.each<Transition>([
  [
    'the second of two quick taps changes nothing',
    [toggleSignUp(favourite), toggleSignUp()],
    getSignInSignUpReducer,
    { openSignIn: false, openSignUp: true, openForgotPass: false, data: favourite },
  ],
  [
    'the steps after the overlay still know what was asked for',
    [toggleSignUp(favourite), closeSignUpSignIn()],
    getSignInSignUpReducerData,
    favourite,
  ],
  [
    'changing the number drops what was asked for',
    [toggleSignUp(favourite), closeSignUpSignIn(), openSignUpFun()],
    getSignInSignUpReducerData,
    {},
  ],
  [
    'a closed step forgets the number',
    [sentOtp, closeMobileEmailVerify()],
    getMobileEmailVerifyReducerData,
    { openMobileEmailVerify: false },
  ],
  [
    'the address found last stays through a check that fails',
    [foundEmail, checkEmailInit(), checkEmailFailure(noConnection)],
    (state) => getCheckEmailReducerData(state).data,
    { customerEmail: 'a@b.in' },
  ],
  [
    'the loader of a logout ends without an answer',
    [logoutSuccess({ success: true }), logoutInit(), logoutHideLoader()],
    (state) => state.logoutReducer,
    { data: { success: true }, fetching: false, fetched: true, error: false },
  ],
  [
    'the shopper is forgotten',
    [userRequestSuccess({ uid: 'a' }), userRequestInitState()],
    getUserResponse,
    { data: {}, fetching: false, fetched: false, error: null },
  ],
  [
    'wrong passwords are counted over all attempts',
    [loginInit(), loginFailure(noConnection), loginInit(), loginFailure(noConnection)],
    (state) => state.loginReducer.noOfAttempt,
    2,
  ],
  [
    'forgotten passwords are counted anew, from what the services say',
    [forgotPassFailure(noConnection), forgotPassInit(), forgotPassSuccess({ forgotPasswordCount: 2 })],
    (state) => state.forgotPassReducer.noOfAttempt,
    3,
  ],
])('%s', (_, actions, look, expected) => {
  expect(look(stateAfter(...actions))).toEqual(expected);
});
