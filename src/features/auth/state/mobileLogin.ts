/** Signing in by mobile number: a one-time password is sent, entered on a page of its own, and checked. */

import { MOBILEEMAIL_VERIFY, MOBILEEMAILVERIFY_OTP, MOBILELOGIN_REQUEST } from '@/config/actionTypes';
import type { ApiFailure } from '@/services/http';
import { requestActions, requestSlice } from '@/services/slices/requestSlice';
import type { RootState } from '@/shell/store/reducers';
import { verificationStep } from './verificationStep';

/** India's. */
export const DIALLING_CODE = '+91';

export interface MobileLoginRequest {
  /** Ten digits; everywhere after this request the dialling code stands before them. */
  signInMobile: string;
  resendOtp?: boolean;
}

export interface SendOtpAnswer {
  status?: 'success' | 'failure';
  /** The outcome's code. */
  message?: string;
  resendExpiryCounterInSeconds?: number | null;
}

export interface MobileLogin extends SendOtpAnswer {
  signInMobile?: string;
  /** It is not the first that was sent. */
  resendOtp?: boolean;
  /** The password that the shopper entered; a new shopper registers with it. */
  mobileOTP?: string;
}

/** `res`: the services answered, and refused. */
export type MobileLoginFailure = ApiFailure | { res: SendOtpAnswer };

export const {
  init: mobileLoginInit,
  start: mobileLogin,
  success: mobileLoginSuccess,
  failure: mobileLoginFailure,
} = requestActions<MobileLoginRequest, MobileLogin, MobileLoginFailure>(MOBILELOGIN_REQUEST);
export const mobileLoginClear = () => ({ type: MOBILELOGIN_REQUEST.CLEAR });

export const mobileLoginReducer = requestSlice<MobileLogin, object, MobileLoginFailure>(MOBILELOGIN_REQUEST);

export const getMobileLoginReducerData = (state: RootState) => state.mobileLoginReducer;
export const loginCode = { init: mobileLoginInit, start: mobileLogin, read: getMobileLoginReducerData };

const otpStep = verificationStep<'openMobileEmailVerify', MobileLogin>('openMobileEmailVerify', {
  toggle: MOBILEEMAIL_VERIFY.TOGGLE_MOBILEEMAIL_VERIFY,
  open: MOBILEEMAIL_VERIFY.OPEN_MOBILEEMAIL_VERIFY,
  openWith: MOBILEEMAIL_VERIFY.OPEN_MOBILEEMAILOTP_VERIFY,
  close: MOBILEEMAIL_VERIFY.CLOSE_MOBILEEMAIL_VERIFY,
});
export const mobileEmailVerifyReducer = otpStep.reducer;
export const {
  toggle: toggleMobileEmailVerify,
  open: openMobileEmailVerify,
  openWith: openMobileEmailOtpVerify,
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
  /** Empty for a number that no account is linked to. */
  uid?: string;
  userToken?: UserToken;
  message?: string;
}

export const {
  init: mobileEmailVerifyOtpInit,
  start: mobileEmailVerifyOtp,
  success: mobileEmailVerifyOtpSuccess,
  failure: mobileEmailVerifyOtpFailure,
} = requestActions<MobileEmailVerifyOtpPayload, VerifyMobileOtpResponse>(MOBILEEMAILVERIFY_OTP);
export const clearMobileEmailVerifyOtp = () => ({ type: MOBILEEMAILVERIFY_OTP.CLEAR });

export const mobileEmailVerifyOtpReducer = requestSlice<VerifyMobileOtpResponse>(MOBILEEMAILVERIFY_OTP);

export const getMobileEmailVerifyOtpReducerData = (state: RootState) => state.mobileEmailVerifyOtpReducer;
export const codeCheck = {
  init: mobileEmailVerifyOtpInit,
  start: mobileEmailVerifyOtp,
  read: getMobileEmailVerifyOtpReducerData,
};
