/** Actions that close the steps of the sign-in. The shopper stays a guest. */
import { closeSignUpSignIn } from '@/services/session/signInOverlay';
import { linkUserClear } from '../state/accountLinking';
import { closeCodeStep, codeCheckClear, signInCodeClear } from '../state/mobileLogin';
import { checkEmailClear, closeEmailStep } from '../state/registration';

export const closeMobileNumberStepActions = [closeSignUpSignIn(), signInCodeClear()];
export const closeCodeStepActions = [closeCodeStep(), signInCodeClear(), codeCheckClear()];
export const closeEmailStepActions = [closeEmailStep(), checkEmailClear(), linkUserClear()];

/** Actions that close the sign-in, whichever step is open. */
export const closeSignInActions = [
  ...closeMobileNumberStepActions,
  ...closeCodeStepActions,
  ...closeEmailStepActions,
];
