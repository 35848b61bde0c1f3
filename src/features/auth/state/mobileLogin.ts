/** State of the sign-in by mobile number: the request for a code, the form that asks for it, and the code's check. */
import { MOBILEEMAIL_VERIFY, MOBILEEMAILVERIFY_OTP, MOBILELOGIN_REQUEST } from '@/config/actionTypes';
import type { ApiFailure } from '@/services/http';
import { createRequestActions, createRequestSlice } from '@/services/slices/requestSlice';
import type { RootState } from '@/shell/store/reducers';
import { createVerificationStepSlice } from './verificationStep';

/** Country code of India. */
export const DIALLING_CODE = '+91';

export interface MobileLoginRequest {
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

export interface MobileLoginData extends SendOtpResponse {
  signInMobile?: string;
  /** Whether the shopper has asked for another code. */
  resendOtp?: boolean;
  /** Code that the shopper has entered. New shoppers also register with it. */
  mobileOTP?: string;
}

/** If the backend refuses to send a code, `res` is its response. */
export type MobileLoginFailure = ApiFailure | { res: SendOtpResponse };

export const {
  init: mobileLoginInit,
  start: mobileLogin,
  success: mobileLoginSuccess,
  failure: mobileLoginFailure,
} = createRequestActions<MobileLoginRequest, MobileLoginData, MobileLoginFailure>(MOBILELOGIN_REQUEST);
export const mobileLoginClear = () => ({ type: MOBILELOGIN_REQUEST.CLEAR });

export const mobileLoginReducer = createRequestSlice<MobileLoginData, object, MobileLoginFailure>(
  MOBILELOGIN_REQUEST,
);

export const getMobileLoginReducerData = (state: RootState) => state.mobileLoginReducer;
export const codeRequest = { init: mobileLoginInit, start: mobileLogin, read: getMobileLoginReducerData };

const otpStep = createVerificationStepSlice<'openMobileEmailVerify', MobileLoginData>(
  'openMobileEmailVerify',
  {
    toggle: MOBILEEMAIL_VERIFY.TOGGLE_MOBILEEMAIL_VERIFY,
    open: MOBILEEMAIL_VERIFY.OPEN_MOBILEEMAIL_VERIFY,
    openWithData: MOBILEEMAIL_VERIFY.OPEN_MOBILEEMAILOTP_VERIFY,
    close: MOBILEEMAIL_VERIFY.CLOSE_MOBILEEMAIL_VERIFY,
  },
);
export const mobileEmailVerifyReducer = otpStep.reducer;
export const {
  toggle: toggleMobileEmailVerify,
  open: openMobileEmailVerify,
  openWithData: openMobileEmailOtpVerify,
  close: closeMobileEmailVerify,
} = otpStep.actions;

export const getMobileEmailVerifyReducerData = (state: RootState) => state.mobileEmailVerifyReducer;

export interface MobileEmailVerifyOtpPayload {
  signInMobile: string;
  mobileOTP: string;
}

export interface UserToken {
  accessToken?: string;
  refreshToken?: string;
}

export interface VerifyMobileOtpResponse {
  status?: 'success' | 'failure';
  /** Empty if the number belongs to no account. */
  uid?: string;
  userToken?: UserToken;
  message?: string;
}

export const {
  init: mobileEmailVerifyOtpInit,
  start: mobileEmailVerifyOtp,
  success: mobileEmailVerifyOtpSuccess,
  failure: mobileEmailVerifyOtpFailure,
} = createRequestActions<MobileEmailVerifyOtpPayload, VerifyMobileOtpResponse>(MOBILEEMAILVERIFY_OTP);
export const clearMobileEmailVerifyOtp = () => ({ type: MOBILEEMAILVERIFY_OTP.CLEAR });

export const mobileEmailVerifyOtpReducer = createRequestSlice<VerifyMobileOtpResponse>(MOBILEEMAILVERIFY_OTP);

export const getMobileEmailVerifyOtpReducerData = (state: RootState) => state.mobileEmailVerifyOtpReducer;
export const codeCheck = {
  init: mobileEmailVerifyOtpInit,
  start: mobileEmailVerifyOtp,
  read: getMobileEmailVerifyOtpReducerData,
};
