/** Looks whether an account belongs to the shopper's e-mail address. */
import { useEffect, useState } from 'react';
import { useDispatch, useSelector } from 'react-redux';
import { SOMETHING_WENT_WRONG_TRY_LATER } from '@/config/appConstants';
import { validateEmail } from '@/services/formValidators';
import { newMobileLoginEventTracker } from '@/services/reports';
import { useSubmit } from '@/services/useRequest';
import { useAutoDismiss } from '@/ui/useAutoDismiss';
import { Button } from '@/ui/views/Button';
import { TextField } from '@/ui/views/TextField';
import { TextLink } from '@/ui/views/TextLink';
import { getMobileLoginReducerData } from '../state/mobileLogin';
import { checkEmailclear, emailCheck } from '../state/registration';
import { authTexts } from '../state/texts';
import { SignInPane } from './SignInPane';

const report = (eventAction: string) =>
  void newMobileLoginEventTracker({ eventAction, eventLabel: 'regular' });

export function CheckUserEmailExistsForm({ skip }: { skip: () => void }) {
  const dispatch = useDispatch();
  const { signInMobile = '' } = useSelector(getMobileLoginReducerData).data;
  const { data: check, error: failure, fetching, send } = useSubmit(emailCheck);
  const [customerEmail, setCustomerEmail] = useState('');
  const [mistake, setMistake] = useState<'reqMsg' | 'invalidMsg'>();
  useEffect(() => report('viewed link email'), []);

  // After a failure, the answer to an earlier try still stands there.
  const isTaken = !failure && check.message === 'MOBILE_ALREADY_ASSOCIATE_TO_ACCOUNT';
  useAutoDismiss(isTaken && check, 3000, () => dispatch(checkEmailclear()));
  const problem = failure ? SOMETHING_WENT_WRONG_TRY_LATER : isTaken && authTexts.emailAlreadyAssociated;

  const handleProceed = () => {
    if (fetching) return;
    if (!customerEmail) return setMistake('reqMsg');
    if (validateEmail(customerEmail)) return setMistake('invalidMsg');
    send({ customerEmail, signInMobile });
    report('entered email id');
  };

  return (
    <SignInPane
      title={authTexts.linkYourAccount}
      lead={authTexts.linkYourAccountdetails}
      exit={<TextLink label="Skip" onPress={skip} />}
    >
      <TextField
        label={authTexts.urEmail.label}
        error={mistake ? authTexts.urEmail[mistake] : problem}
        value={customerEmail}
        onChangeText={(text) => {
          setCustomerEmail(text.trim());
          setMistake(undefined);
        }}
        onSubmitEditing={handleProceed}
        inputMode="email"
        autoComplete="email"
        autoCapitalize="none"
        autoCorrect={false}
        autoFocus
        errorTestID="checkemail_error"
      />
      <Button label={authTexts.proceed} onPress={handleProceed} busy={fetching} />
    </SignInPane>
  );
}
