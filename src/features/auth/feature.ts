import { logoutReducer } from '@/services/session/logout';
import { loginSourceReducer, signInSignUpReducer } from '@/services/session/signInOverlay';
import { userReducer } from '@/services/session/user';
import {
  emailVerifyOtpReducer,
  linkUserReducer,
  mobileVerifyReducer,
  sendEmailOtpReducer,
  sendOtpReducer,
  verifyOtpReducer,
} from './state/accountLinking';
import { loginOrWelcomePromptReducer } from './state/loginPrompt';
import {
  mobileEmailVerifyOtpReducer,
  mobileEmailVerifyReducer,
  mobileLoginReducer,
} from './state/mobileLogin';
import { referralApplyReducer, referralReducer } from './state/referral';
import { checkEmailReducer, emailVerifyReducer, registerNewUserReducer } from './state/registration';
import {
  facebookReducer,
  forgotPassReducer,
  loginReducer,
  signUpReducer,
  webviewAuthenticationReducer,
} from './state/webSignIn';

export const slices = {
  loginSource: loginSourceReducer,
  loginReducer,
  checkEmailReducer,
  webviewAuthenticationReducer,
  logoutReducer,
  userReducer,
  signUpReducer,
  mobileLoginReducer,
  forgotPassReducer,
  signInSignUpReducer,
  facebookReducer,
  sendOtpReducer,
  verifyOtpReducer,
  registerNewUserReducer,
  mobileEmailVerifyOtpReducer,
  mobileVerifyReducer,
  mobileEmailVerifyReducer,
  emailVerifyReducer,
  referralReducer,
  referralApplyReducer,
  linkUserReducer,
  sendEmailOtpReducer,
  emailVerifyOtpReducer,
  loginOrWelcomePromptReducer,
};
