/** What ends each step of the sign-in before its time, and leaves a guest. */

import { closeSignUpSignIn } from '@/services/session/signInOverlay';
import { linkUserclear } from '../state/accountLinking';
import { clearMobileEmailVerifyOtp, closeMobileEmailVerify, mobileLoginClear } from '../state/mobileLogin';
import { checkEmailclear, closeEmailVerify } from '../state/registration';

export const closeNumberStep = [closeSignUpSignIn(), mobileLoginClear()];
export const closeOtpStep = [closeMobileEmailVerify(), mobileLoginClear(), clearMobileEmailVerifyOtp()];
export const closeEmailStep = [closeEmailVerify(), checkEmailclear(), linkUserclear()];

/** Whichever step it has reached. */
export const closeSignIn = [...closeNumberStep, ...closeOtpStep, ...closeEmailStep];
