/*
 * Checks how the sign-in state reacts to sequences of actions, mostly where one action must keep
 * or drop what an earlier one stored. Each table row holds a title, the actions in order, a
 * selector and the expected value. The single test body passes the actions to `getStateAfter` and
 * compares what the selector returns. Order matters within a row, since many results depend on
 * what came before.
 */
import { toApiFailure } from '@/services/http';
import { finishLogout, logoutInit, logoutSuccess } from '@/services/session/logout';
import {
  closeSignUpSignIn,
  getSignInOverlay,
  getSignInReason,
  openSignUpFun,
  toggleSignUp,
} from '@/services/session/signInOverlay';
import { clearUser, getUserResponse, userRequestSuccess } from '@/services/session/user';
import { getStateAfter, type Transition } from '../../../../jest/state';
import { closeCodeStep, getCodeStep, openCodeStepWithData } from './mobileLogin';
import { checkEmailFailure, checkEmailInit, checkEmailSuccess, getEmailCheckResponse } from './registration';
import { forgotPassFailure, forgotPassInit, forgotPassSuccess, loginFailure, loginInit } from './webSignIn';

/**
 * Serves as both the input and the expected value in the sign-in rows. `as const` keeps `'fav'` a
 * literal type instead of widening it to `string`.
 */
const favourite = { action: 'fav', productcode: '7' } as const;
/**
 * A failure made from a bare `Error`, without a response. The rows that use it check what survives
 * or is counted, not the error's content.
 */
const noConnection = toApiFailure(new Error());
const sentOtp = openCodeStepWithData({ signInMobile: '+919876543210' });
const foundEmail = checkEmailSuccess({ customerEmail: 'a@b.in' });

// The second and third rows differ only in the final `openSignUpFun()`, which pins down that this
// action, and not the closing, forgets the favourite.
test.each<Transition>([
  [
    "if a tap opens the sign-in, a second quick tap doesn't change it",
    [toggleSignUp(favourite), toggleSignUp()],
    getSignInOverlay,
    { openSignIn: false, openSignUp: true, openForgotPass: false, data: favourite },
  ],
  [
    'the tapped favourite is still known after the first sign-in step closes',
    [toggleSignUp(favourite), closeSignUpSignIn()],
    getSignInReason,
    favourite,
  ],
  [
    'the tapped favourite is forgotten when the shopper changes their number',
    [toggleSignUp(favourite), closeSignUpSignIn(), openSignUpFun()],
    getSignInReason,
    {},
  ],
  [
    'closing the code form removes the number',
    [sentOtp, closeCodeStep()],
    getCodeStep,
    { openMobileEmailVerify: false },
  ],
  [
    'the last checked email address stays after a failed check',
    [foundEmail, checkEmailInit(), checkEmailFailure(noConnection)],
    (state) => getEmailCheckResponse(state).data,
    { customerEmail: 'a@b.in' },
  ],
  [
    'finishing the sign-out also ends its request',
    [logoutSuccess({ success: true }), logoutInit(), finishLogout()],
    (state) => state.logoutReducer,
    { data: { success: true }, fetching: false, fetched: true, error: false },
  ],
  [
    "a reset removes the shopper's details",
    [userRequestSuccess({ uid: 'a' }), clearUser()],
    getUserResponse,
    { data: {}, fetching: false, fetched: false, error: null },
  ],
  [
    'all failed logins are counted, not only the last one',
    [loginInit(), loginFailure(noConnection), loginInit(), loginFailure(noConnection)],
    (state) => state.loginReducer.noOfAttempt,
    2,
  ],
  [
    'the count of forgotten passwords comes from the response, not from earlier failures',
    [forgotPassFailure(noConnection), forgotPassInit(), forgotPassSuccess({ forgotPasswordCount: 2 })],
    (state) => state.forgotPassReducer.noOfAttempt,
    3,
  ],
])('%s', (_, actions, select, expected) => {
  // `toEqual` compares the whole selected value, so a leftover field with a value fails the row.
  // That is how `{ openMobileEmailVerify: false }` proves that the number is gone.
  expect(select(getStateAfter(...actions))).toEqual(expected);
});
