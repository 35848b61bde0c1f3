/** State of the sign-in by mobile number: the request for a code, the form that asks for it, and the code's check. */
import { MOBILEEMAIL_VERIFY, MOBILEEMAILVERIFY_OTP, MOBILELOGIN_REQUEST } from '@/config/actionTypes';
import type { ApiFailure } from '@/services/http';
import { createRequestActions, createRequestSlice } from '@/services/slices/requestSlice';
import type { RootState } from '@/shell/store/reducers';
import { createVerificationStepSlice } from './verificationStep';

/** Country code of India. */
export const DIALLING_CODE = '+91';

export interface SignInCodeRequest {
  /** Ten digits, without the dialling code. All later requests include it. */
  signInMobile: string;
  resendOtp?: boolean;
}

export interface SendOtpResponse {
  status?: 'success' | 'failure';
  /** Code of the outcome, for example "USER_ACCOUNT_DISABLED". */
  message?: string;
  resendExpiryCounterInSeconds?: number | null;
}

export interface SignInCodeData extends SendOtpResponse {
  signInMobile?: string;
  /** Whether the shopper has asked for another code. */
  resendOtp?: boolean;
  /** Code that the shopper has entered. New shoppers also register with it. */
  mobileOTP?: string;
}

/** If the backend refuses to send a code, `res` is its response. */
export type SignInCodeFailure = ApiFailure | { res: SendOtpResponse };

export const {
  init: signInCodeInit,
  start: signInCodeRequest,
  success: signInCodeSuccess,
  failure: signInCodeFailure,
} = createRequestActions<SignInCodeRequest, SignInCodeData, SignInCodeFailure>(MOBILELOGIN_REQUEST);
export const signInCodeClear = () => ({ type: MOBILELOGIN_REQUEST.CLEAR });

export const mobileLoginReducer = createRequestSlice<SignInCodeData, object, SignInCodeFailure>(
  MOBILELOGIN_REQUEST,
);

export const getSignInCodeResponse = (state: RootState) => state.mobileLoginReducer;
export const codeRequest = { init: signInCodeInit, start: signInCodeRequest, read: getSignInCodeResponse };

const codeStep = createVerificationStepSlice<'openMobileEmailVerify', SignInCodeData>(
  'openMobileEmailVerify',
  {
    toggle: MOBILEEMAIL_VERIFY.TOGGLE_MOBILEEMAIL_VERIFY,
    open: MOBILEEMAIL_VERIFY.OPEN_MOBILEEMAIL_VERIFY,
    openWithData: MOBILEEMAIL_VERIFY.OPEN_MOBILEEMAILOTP_VERIFY,
    close: MOBILEEMAIL_VERIFY.CLOSE_MOBILEEMAIL_VERIFY,
  },
);
export const mobileEmailVerifyReducer = codeStep.reducer;
export const {
  toggle: toggleCodeStep,
  open: openCodeStep,
  openWithData: openCodeStepWithData,
  close: closeCodeStep,
} = codeStep.actions;

export const getCodeStep = (state: RootState) => state.mobileEmailVerifyReducer;

export interface CodeCheckRequest {
  signInMobile: string;
  mobileOTP: string;
}

export interface UserToken {
  accessToken?: string;
  refreshToken?: string;
}

export interface SignInResponse {
  status?: 'success' | 'failure';
  /** Empty if the number belongs to no account. */
  uid?: string;
  userToken?: UserToken;
  message?: string;
}

export const {
  init: codeCheckInit,
  start: codeCheckRequest,
  success: codeCheckSuccess,
  failure: codeCheckFailure,
} = createRequestActions<CodeCheckRequest, SignInResponse>(MOBILEEMAILVERIFY_OTP);
export const codeCheckClear = () => ({ type: MOBILEEMAILVERIFY_OTP.CLEAR });

export const mobileEmailVerifyOtpReducer = createRequestSlice<SignInResponse>(MOBILEEMAILVERIFY_OTP);

export const getCodeCheckResponse = (state: RootState) => state.mobileEmailVerifyOtpReducer;
export const codeCheck = {
  init: codeCheckInit,
  start: codeCheckRequest,
  read: getCodeCheckResponse,
};

/** Names under which the web shop uses this code. */
export {
  type CodeCheckRequest as MobileEmailVerifyOtpPayload,
  closeCodeStep as closeMobileEmailVerify,
  codeCheckClear as clearMobileEmailVerifyOtp,
  codeCheckFailure as mobileEmailVerifyOtpFailure,
  codeCheckInit as mobileEmailVerifyOtpInit,
  codeCheckRequest as mobileEmailVerifyOtp,
  codeCheckSuccess as mobileEmailVerifyOtpSuccess,
  getCodeCheckResponse as getMobileEmailVerifyOtpReducerData,
  getCodeStep as getMobileEmailVerifyReducerData,
  getSignInCodeResponse as getMobileLoginReducerData,
  openCodeStep as openMobileEmailVerify,
  openCodeStepWithData as openMobileEmailOtpVerify,
  type SignInResponse as VerifyMobileOtpResponse,
  signInCodeClear as mobileLoginClear,
  signInCodeFailure as mobileLoginFailure,
  signInCodeInit as mobileLoginInit,
  signInCodeRequest as mobileLogin,
  signInCodeSuccess as mobileLoginSuccess,
  toggleCodeStep as toggleMobileEmailVerify,
};
