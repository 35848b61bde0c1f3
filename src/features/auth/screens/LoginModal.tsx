/** Signing in, above whatever the shopper was doing: its steps take each other's place in one dialog. */

import type { ReactNode } from 'react';
import { useDispatch, useSelector } from 'react-redux';
import type { UnknownAction } from 'redux';
import { getSignInSignUpReducer } from '@/services/session/signInOverlay';
import { FullScreenDialog } from '@/ui/views/FullScreenDialog';
import { getMobileEmailVerifyReducerData } from '../state/mobileLogin';
import { getEmailVerifyReducerData } from '../state/registration';
import { authTexts } from '../state/texts';
import { closeEmailStep, closeOtpStep } from './closeSteps';
import { EmailVerify } from './EmailVerify';
import { MobileVerifyOtpAutofillForm } from './MobileVerifyOtpAutofillForm';
import { SignUp } from './SignUp';

export default function LoginModal() {
  const dispatch = useDispatch();
  const { openSignUp } = useSelector(getSignInSignUpReducer);
  const { openMobileEmailVerify, data: sentOtp } = useSelector(getMobileEmailVerifyReducerData);
  const { openEmailVerify } = useSelector(getEmailVerifyReducerData);

  const dialog = (step: ReactNode, closing?: readonly UnknownAction[], testID?: string) => (
    <FullScreenDialog
      label={authTexts.signUporSignIn}
      onClose={closing && (() => closing.forEach(dispatch))}
      testID={testID}
    >
      {step}
    </FullScreenDialog>
  );
  // Only its cross closes the form for the number.
  if (openSignUp) return dialog(<SignUp />, undefined, 'signInSignUp_main_container');
  if (openMobileEmailVerify && sentOtp) {
    return dialog(<MobileVerifyOtpAutofillForm sentOtp={sentOtp} />, closeOtpStep);
  }
  if (openEmailVerify) return dialog(<EmailVerify />, closeEmailStep);
  return null;
}
