import { useEffect, useState } from 'react';
import { useDispatch, useSelector } from 'react-redux';
import { reportSignInEvent } from '@/services/reports';
import { logMoengageEvent } from '@/services/reports/marketing';
import { getLoginSource } from '@/services/session/signInOverlay';
import { checkEmailClear, getEmailCheckResponse } from '../state/registration';
import { EmailForm } from './EmailForm';
import { UserDetailsForm } from './UserDetailsForm';

const reportNameFormViewed = ({ hasEmail }: { hasEmail: boolean }) =>
  void reportSignInEvent({
    eventAction: 'viewed enter name',
    eventLabel: 'regular',
    eventValue: hasEmail ? 1 : 0,
  });

/** Last steps of the sign-in for a number without an account: an optional email address, then the shopper's name. */
export function NewAccountSteps() {
  const dispatch = useDispatch();
  const { data: emailResult } = useSelector(getEmailCheckResponse);
  const source = useSelector(getLoginSource);
  const [showsNameForm, setShowsNameForm] = useState(false);

  useEffect(() => {
    const isNewEmail = emailResult.message === 'USER_PROFILE_NOT_EXISTS';
    const isUnlinkedAccount = emailResult.message === 'USER_PROFILE_EXISTS_BUT_NOT_LINKED';
    if (isNewEmail) reportNameFormViewed({ hasEmail: true });
    if (isNewEmail || isUnlinkedAccount) setShowsNameForm(true);
  }, [emailResult]);

  const switchFormWithoutEmail = () => {
    dispatch(checkEmailClear());
    setShowsNameForm(!showsNameForm);
    void reportSignInEvent({ eventAction: 'skipped link email', eventLabel: 'regular' });
    logMoengageEvent('SKIPPED_LINK_EMAIL', { isCheckoutFlow: source === 'Cart' });
    reportNameFormViewed({ hasEmail: false });
  };
  const skipEnterEmail = switchFormWithoutEmail;
  // Going back also removes the email address, and analytics expects the same events for it.
  const goBackToEmailForm = switchFormWithoutEmail;

  return showsNameForm ? (
    <UserDetailsForm onGoBack={goBackToEmailForm} />
  ) : (
    <EmailForm onSkip={skipEnterEmail} />
  );
}

/** Names under which the web shop uses this code. */
export { NewAccountSteps as EmailVerify };
