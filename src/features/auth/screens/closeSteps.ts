/** Actions that close the steps of the sign-in. The shopper stays a guest. */
import { closeSignUpSignIn } from '@/services/session/signInOverlay';
import { linkUserclear } from '../state/accountLinking';
import { clearMobileEmailVerifyOtp, closeMobileEmailVerify, mobileLoginClear } from '../state/mobileLogin';
import { checkEmailclear, closeEmailVerify } from '../state/registration';

export const closeNumberStepActions = [closeSignUpSignIn(), mobileLoginClear()];
export const closeOtpStepActions = [
  closeMobileEmailVerify(),
  mobileLoginClear(),
  clearMobileEmailVerifyOtp(),
];
export const closeEmailStepActions = [closeEmailVerify(), checkEmailclear(), linkUserclear()];

/** Actions that close the sign-in, whichever step is open. */
export const closeSignInActions = [
  ...closeNumberStepActions,
  ...closeOtpStepActions,
  ...closeEmailStepActions,
];
