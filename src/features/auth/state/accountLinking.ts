/** State of the web shop's forms that link a mobile number to an account. No screen of the app uses it. */
import {
  EMAILVERIFY_OTP,
  LINKUSER_API,
  MOBILE_VERIFY,
  SEND_OTP,
  SENDEMAILOTP_API,
  VERIFY_OTP,
} from '@/config/actionTypes';
import { createRequestActions, createRequestSlice } from '@/services/slices/requestSlice';
import type { SendOtpResponse, SignInResponse } from './mobileLogin';
import { createVerificationStepSlice } from './verificationStep';

interface SendOtpRequest {
  /** The mobile number that receives the code, in spite of the field's name. */
  otp: string;
}

/**
 * The first type argument is what `start` takes, the second what `success` takes. Renaming the
 * four creators while destructuring lets several requests share this module without their names
 * clashing.
 */
export const {
  init: sendOtpInit,
  start: sendOtp,
  success: sendOtpSuccess,
  failure: sendOtpFailure,
} = createRequestActions<SendOtpRequest, object>(SEND_OTP);
/**
 * Clears by sending the success action with an empty object, where `linkUserClear` sends a CLEAR
 * action. Whatever reacts to a successful send also reacts to this, so look at the data before
 * concluding that a code went out.
 */
export const sendOtpClear = () => sendOtpSuccess({});

export const sendOtpReducer = createRequestSlice<object>(SEND_OTP);

/**
 * The code travels one digit per field: 40712 becomes `otp1: '4'`, `otp2: '0'` and so on up to
 * `otp5: '2'`. The other requests here carry a code as a single string, `mobileOTP`.
 */
export interface VerifyOtpRequest {
  mobileNumber: string;
  /** The five digits of the code. */
  otp1: string;
  otp2: string;
  otp3: string;
  otp4: string;
  otp5: string;
}

export const {
  init: verifyOtpInit,
  start: verifyOtp,
  success: verifyOtpSuccess,
  failure: verifyOtpFailure,
} = createRequestActions<VerifyOtpRequest, object>(VERIFY_OTP);

export const verifyOtpReducer = createRequestSlice<object>(VERIFY_OTP);

/**
 * The first argument becomes the state's field, so renaming it breaks whoever reads
 * `openMobileVerify`. Starting from `{ openMobileVerify: false }`, `openOtpVerify(data)` gives `{
 * openMobileVerify: true, data }`, and a toggle after that gives `{ openMobileVerify: false }`
 * with the data gone.
 */
const mobileStep = createVerificationStepSlice('openMobileVerify', {
  toggle: MOBILE_VERIFY.TOGGLE_MOBILE_VERIFY,
  open: MOBILE_VERIFY.OPEN_MOBILE_VERIFY,
  openWithData: MOBILE_VERIFY.OPEN_OTP_VERIFY,
  close: MOBILE_VERIFY.CLOSE_MOBILE_VERIFY,
});
export const mobileVerifyReducer = mobileStep.reducer;
/**
 * `openMobileVerify` and `openOtpVerify` set the same flag. Sending `openMobileVerify` while the
 * step already holds data keeps it open but drops that data.
 */
export const {
  toggle: toggleMobileVerify,
  open: openMobileVerify,
  openWithData: openOtpVerify,
  close: closeMobileVerify,
} = mobileStep.actions;

/**
 * The caller fills in `isOTPVerified` itself; `verifyOtpReducer` doesn't feed it.
 */
export interface LinkUserRequest {
  signInMobile: string;
  mobileOTP: string;
  customerEmail: string;
  password: string;
  isOTPVerified: boolean;
}

/**
 * Every field is optional, inherited ones included, so even `{}` fits this type. Check `status`
 * and `uid` before treating a response as a linked account.
 */
export interface LinkedAccount extends SignInResponse {
  isEmployee?: boolean;
}

export const {
  init: linkUserInit,
  start: linkUser,
  success: linkUserSuccess,
  failure: linkUserFailure,
} = createRequestActions<LinkUserRequest, LinkedAccount>(LINKUSER_API);
export const linkUserClear = () => ({ type: LINKUSER_API.CLEAR });

/**
 * The data outlives a new attempt and its failure, so an earlier response can sit beside a fresh
 * error. Check the error before using the data.
 */
export const linkUserReducer = createRequestSlice<LinkedAccount>(LINKUSER_API, {
  keepDataOn: ['INIT', 'REJECTED'],
});

export interface EmailOtpRequest {
  signInMobile: string;
  customerEmail: string;
}

export const {
  init: sendEmailOtpInit,
  start: sendEmailOtp,
  success: sendEmailOtpSuccess,
  failure: sendEmailOtpFailure,
} = createRequestActions<EmailOtpRequest, SendOtpResponse>(SENDEMAILOTP_API);
export const sendEmailOtpClear = () => ({ type: SENDEMAILOTP_API.CLEAR });

/**
 * Keeping the data means that the last `resendExpiryCounterInSeconds` can still be read while a
 * resend runs or after it fails.
 */
export const sendEmailOtpReducer = createRequestSlice<SendOtpResponse>(SENDEMAILOTP_API, {
  keepDataOn: ['INIT', 'REJECTED'],
});

/**
 * Extends the sending request so that the check names the same number and address the code was
 * requested for. Both codes are required.
 */
export interface VerifyEmailOtpRequest extends EmailOtpRequest {
  forgetPasswordOTP: string;
  mobileOTP: string;
}

export const {
  init: verifyEmailOtpInit,
  start: verifyEmailOtp,
  success: verifyEmailOtpSuccess,
  failure: verifyEmailOtpFailure,
} = createRequestActions<VerifyEmailOtpRequest, LinkedAccount>(EMAILVERIFY_OTP);
export const verifyEmailOtpClear = () => ({ type: EMAILVERIFY_OTP.CLEAR });

export const emailVerifyOtpReducer = createRequestSlice<LinkedAccount>(EMAILVERIFY_OTP);

/** Names under which the web shop uses this code. */
export {
  linkUserClear as linkUserclear,
  sendEmailOtpClear as sendEmailOtpclear,
  sendOtpClear as sendOtpDataClear,
  verifyEmailOtp as emailVerifyOtp,
  verifyEmailOtpClear as clearEmailVerifyOtp,
  verifyEmailOtpFailure as emailVerifyOtpFailure,
  verifyEmailOtpInit as emailVerifyOtpInit,
  verifyEmailOtpSuccess as emailVerifyOtpSuccess,
};
