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

interface DialogOptions {
  /** Actions that the Back button dispatches. Without them, it does nothing. */
  closeActions?: readonly UnknownAction[];
  testID?: string;
}

/** Shows the current step of the sign-in in a dialog above the page. */
export default function LoginModal() {
  const dispatch = useDispatch();
  const { openSignUp } = useSelector(getSignInSignUpReducer);
  const { openMobileEmailVerify, data: sentOtp } = useSelector(getMobileEmailVerifyReducerData);
  const { openEmailVerify } = useSelector(getEmailVerifyReducerData);

  const renderDialog = (step: ReactNode, { closeActions, testID }: DialogOptions) => (
    <FullScreenDialog
      label={authTexts.signUporSignIn}
      onClose={closeActions && (() => closeActions.forEach(dispatch))}
      testID={testID}
    >
      {step}
    </FullScreenDialog>
  );
  // The Back button doesn't close the first step. Only the step's own close button does.
  if (openSignUp) return renderDialog(<SignUp />, { testID: 'signInSignUp_main_container' });
  if (openMobileEmailVerify && sentOtp) {
    const codeStep = <MobileVerifyOtpAutofillForm sentOtp={sentOtp} />;
    return renderDialog(codeStep, { closeActions: closeOtpStepActions });
  }
  if (openEmailVerify) return renderDialog(<EmailVerify />, { closeActions: closeEmailStepActions });
  return null;
}
