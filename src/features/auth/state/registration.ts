/** State of the steps for shoppers whose number has no account: an optional email address, then the registration. */
import { CHECKEMAIL_API, EMAIL_VERIFY, REGISTERNEWUSER_API } from '@/config/actionTypes';
import { createRequestActions, createRequestSlice } from '@/services/slices/requestSlice';
import type { RootState } from '@/shell/store/reducers';
import type { SignInResponse } from './mobileLogin';
import { createVerificationStepSlice } from './verificationStep';

/**
 * `openEmailStepWithData(data)` leads to `{ openEmailVerify: true, data }`. A later
 * `openEmailStep()` leaves the step open but without the data, so send the variant with data last.
 */
const emailStep = createVerificationStepSlice('openEmailVerify', {
  toggle: EMAIL_VERIFY.TOGGLE_EMAIL_VERIFY,
  open: EMAIL_VERIFY.OPEN_EMAIL_VERIFY,
  openWithData: EMAIL_VERIFY.OPEN_EMAILOTP_VERIFY,
  close: EMAIL_VERIFY.CLOSE_EMAIL_VERIFY,
});
export const emailVerifyReducer = emailStep.reducer;
export const {
  toggle: toggleEmailStep,
  open: openEmailStep,
  openWithData: openEmailStepWithData,
  close: closeEmailStep,
} = emailStep.actions;

export const getEmailStep = (state: RootState) => state.emailVerifyReducer;

/**
 * The result type reuses these fields as optional ones, which lets a reader match a stored answer
 * to the address it belongs to.
 */
export interface EmailCheckRequest {
  customerEmail: string;
  signInMobile: string;
}

/** Contains the email address and number that were checked. */
export interface EmailCheckResult extends Partial<EmailCheckRequest> {
  /** Code of the outcome, for example "USER_PROFILE_NOT_EXISTS". */
  message?: string;
}

export const {
  init: checkEmailInit,
  start: checkEmail,
  success: checkEmailSuccess,
  failure: checkEmailFailure,
} = createRequestActions<EmailCheckRequest, EmailCheckResult>(CHECKEMAIL_API);
export const checkEmailClear = () => ({ type: CHECKEMAIL_API.CLEAR });

export const checkEmailReducer = createRequestSlice<EmailCheckResult>(CHECKEMAIL_API, {
  keepDataOn: ['INIT', 'REJECTED'],
});

export const getEmailCheckResponse = (state: RootState) => state.checkEmailReducer;
/**
 * Has the same three keys as `codeRequest` and `codeCheck` in mobileLogin.ts, so code written for
 * one request can drive the others. Keep the keys alike.
 */
export const emailCheck = { init: checkEmailInit, start: checkEmail, read: getEmailCheckResponse };

/**
 * `mobileOTP` is the code the shopper entered for the sign-in, so it has to be kept until the
 * registration is sent.
 */
export interface RegistrationRequest {
  firstName: string;
  lastName: string;
  /** Whether the shopper joins the loyalty programme. */
  isKVZEnable: boolean;
  signInMobile: string;
  mobileOTP: string;
  /** `false` if the shopper has skipped the email address. */
  customerEmail: string | false;
}

/**
 * Success carries the same type as the code check, so a new account and an existing one can be
 * handled alike after signing in.
 */
export const {
  init: registerNewUserInit,
  start: registerNewUser,
  success: registerNewUserSuccess,
  failure: registerNewUserFailure,
} = createRequestActions<RegistrationRequest, SignInResponse>(REGISTERNEWUSER_API);
/**
 * `createRequestActions` is destructured into four creators, none of them for CLEAR, so this
 * action is built by hand. It has no payload.
 */
export const registerNewUserClear = () => ({ type: REGISTERNEWUSER_API.CLEAR });

/**
 * Unlike `checkEmailReducer`, this doesn't list REJECTED: only the start of a new attempt is set
 * to keep the earlier response, which can include the user's tokens.
 */
export const registerNewUserReducer = createRequestSlice<SignInResponse>(REGISTERNEWUSER_API, {
  keepDataOn: ['INIT'],
});

export const getRegistrationResponse = (state: RootState) => state.registerNewUserReducer;
export const registration = {
  init: registerNewUserInit,
  start: registerNewUser,
  read: getRegistrationResponse,
};

/** Names under which the web shop uses this code. */
export {
  checkEmailClear as checkEmailclear,
  closeEmailStep as closeEmailVerify,
  getEmailCheckResponse as getCheckEmailReducerData,
  getEmailStep as getEmailVerifyReducerData,
  getRegistrationResponse as getRegisterNewUserReducerData,
  openEmailStep as openEmailVerify,
  openEmailStepWithData as openEmailOtpVerify,
  registerNewUserClear as registerNewUserclear,
  toggleEmailStep as toggleEmailVerify,
};
