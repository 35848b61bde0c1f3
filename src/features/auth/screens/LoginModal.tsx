import type { ReactNode } from 'react';
import { useDispatch, useSelector } from 'react-redux';
import type { UnknownAction } from 'redux';
import { getSignInOverlay } from '@/services/session/signInOverlay';
import { FullScreenDialog } from '@/ui/views/FullScreenDialog';
import { getCodeStep } from '../state/mobileLogin';
import { getEmailStep } from '../state/registration';
import { authTexts } from '../state/texts';
import { CodeStep } from './CodeStep';
import { closeCodeStepActions, closeEmailStepActions } from './closeSteps';
import { MobileNumberStep } from './MobileNumberStep';
import { NewAccountSteps } from './NewAccountSteps';

interface DialogOptions {
  /** Actions that the Back button dispatches. Without them, it does nothing. */
  closeActions?: readonly UnknownAction[];
  testID?: string;
}

/** Shows the current step of the sign-in in a dialog above the page. */
export default function LoginModal() {
  const dispatch = useDispatch();
  const { openSignUp } = useSelector(getSignInOverlay);
  const { openMobileEmailVerify, data: sentOtp } = useSelector(getCodeStep);
  const { openEmailVerify } = useSelector(getEmailStep);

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
  if (openSignUp) return renderDialog(<MobileNumberStep />, { testID: 'signInSignUp_main_container' });
  if (openMobileEmailVerify && sentOtp) {
    const codeStep = <CodeStep sentOtp={sentOtp} />;
    return renderDialog(codeStep, { closeActions: closeCodeStepActions });
  }
  if (openEmailVerify) return renderDialog(<NewAccountSteps />, { closeActions: closeEmailStepActions });
  return null;
}
