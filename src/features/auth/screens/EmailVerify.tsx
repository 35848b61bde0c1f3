/** The last steps, for a number without an account: an e-mail address, which may be skipped, and a name. */
import { useEffect, useState } from 'react';
import { useDispatch, useSelector } from 'react-redux';
import { newMobileLoginEventTracker } from '@/services/reports';
import { logMoengageEvent } from '@/services/reports/marketing';
import { getLoginSource } from '@/services/session/signInOverlay';
import { checkEmailclear, getCheckEmailReducerData } from '../state/registration';
import { CheckUserEmailExistsForm } from './CheckUserEmailExistsForm';
import { UserDetailsForm } from './UserDetailsForm';

const reportNamePane = (eventValue: 0 | 1) =>
  void newMobileLoginEventTracker({ eventAction: 'viewed enter name', eventLabel: 'regular', eventValue });

export function EmailVerify() {
  const dispatch = useDispatch();
  const { data: check } = useSelector(getCheckEmailReducerData);
  const source = useSelector(getLoginSource);
  const [asksName, setAsksName] = useState(false);

  useEffect(() => {
    if (check.message === 'USER_PROFILE_NOT_EXISTS') reportNamePane(1);
    else if (check.message !== 'USER_PROFILE_EXISTS_BUT_NOT_LINKED') return;
    setAsksName(true);
  }, [check]);

  const skipEnterEmail = () => {
    dispatch(checkEmailclear());
    setAsksName(!asksName);
    void newMobileLoginEventTracker({ eventAction: 'skipped link email', eventLabel: 'regular' });
    logMoengageEvent('SKIPPED_LINK_EMAIL', { isCheckoutFlow: source === 'Cart' });
    reportNamePane(0);
  };

  return asksName ? (
    <UserDetailsForm goBack={skipEnterEmail} />
  ) : (
    <CheckUserEmailExistsForm skip={skipEnterEmail} />
  );
}
