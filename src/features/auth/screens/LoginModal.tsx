/** Shows the current step of the sign-in in a dialog above the page. */
import type { ReactNode } from 'react';
import { useDispatch, useSelector } from 'react-redux';
import type { UnknownAction } from 'redux';
import { getSignInSignUpReducer } from '@/services/session/signInOverlay';
import { FullScreenDialog } from '@/ui/views/FullScreenDialog';
import { getMobileEmailVerifyReducerData } from '../state/mobileLogin';
import { getEmailVerifyReducerData } from '../state/registration';
import { authTexts } from '../state/texts';
import { closeEmailStepActions, closeOtpStepActions } from './closeSteps';
import { EmailVerify } from './EmailVerify';
import { MobileVerifyOtpAutofillForm } from './MobileVerifyOtpAutofillForm';
import { SignUp } from './SignUp';

export default function LoginModal() {
  const dispatch = useDispatch();
  const { openSignUp } = useSelector(getSignInSignUpReducer);
  const { openMobileEmailVerify, data: sentOtp } = useSelector(getMobileEmailVerifyReducerData);
  const { openEmailVerify } = useSelector(getEmailVerifyReducerData);

  const renderDialog = (step: ReactNode, closeActions?: readonly UnknownAction[], testID?: string) => (
    <FullScreenDialog
      label={authTexts.signUporSignIn}
      onClose={closeActions && (() => closeActions.forEach(dispatch))}
      testID={testID}
    >
      {step}
    </FullScreenDialog>
  );
  // The Back button doesn't close the form for the number. Only the form's own close button does.
  if (openSignUp) return renderDialog(<SignUp />, undefined, 'signInSignUp_main_container');
  if (openMobileEmailVerify && sentOtp) {
    return renderDialog(<MobileVerifyOtpAutofillForm sentOtp={sentOtp} />, closeOtpStepActions);
  }
  if (openEmailVerify) return renderDialog(<EmailVerify />, closeEmailStepActions);
  return null;
}
