import { useEffect, useState } from 'react';
import { useDispatch, useSelector } from 'react-redux';
import { SOMETHING_WENT_WRONG_TRY_LATER } from '@/config/appConstants';
import { validateEmail } from '@/services/formValidators';
import { reportSignInEvent } from '@/services/reports';
import { useSubmit } from '@/services/useRequest';
import { useAutoDismiss } from '@/ui/useAutoDismiss';
import { Button } from '@/ui/views/Button';
import { TextButton } from '@/ui/views/TextButton';
import { TextField } from '@/ui/views/TextField';
import { getSignInCodeResponse } from '../state/mobileLogin';
import { checkEmailClear, emailCheck } from '../state/registration';
import { authTexts } from '../state/texts';
import { SignInStep } from './SignInStep';

const ERROR_DURATION_MS = 3000;

const reportStep = (eventAction: string) => void reportSignInEvent({ eventAction, eventLabel: 'regular' });

/** Asks for the shopper's email address, and checks whether an account with it exists. */
export function EmailForm({ onSkip }: { onSkip: () => void }) {
  const dispatch = useDispatch();
  const { signInMobile = '' } = useSelector(getSignInCodeResponse).data;
  const { data: result, error: failure, fetching, send } = useSubmit(emailCheck);
  const [customerEmail, setCustomerEmail] = useState('');
  const [inputError, setInputError] = useState<'reqMsg' | 'invalidMsg'>();
  useEffect(() => reportStep('viewed link email'), []);

  // After a failed check, `result` still belongs to the check before it.
  const isLinkedToOtherNumber = !failure && result.message === 'MOBILE_ALREADY_ASSOCIATE_TO_ACCOUNT';
  useAutoDismiss(isLinkedToOtherNumber && result, ERROR_DURATION_MS, () => dispatch(checkEmailClear()));
  const requestError = failure
    ? SOMETHING_WENT_WRONG_TRY_LATER
    : isLinkedToOtherNumber && authTexts.emailAlreadyAssociated;

  const handleProceed = () => {
    if (fetching) return;
    if (!customerEmail) return setInputError('reqMsg');
    const isInvalidEmail = validateEmail(customerEmail) !== undefined;
    if (isInvalidEmail) return setInputError('invalidMsg');
    send({ customerEmail, signInMobile });
    reportStep('entered email id');
  };

  return (
    <SignInStep
      title={authTexts.linkYourAccount}
      description={authTexts.linkYourAccountdetails}
      exitButton={<TextButton label="Skip" onPress={onSkip} />}
    >
      <TextField
        label={authTexts.email.label}
        error={inputError ? authTexts.email[inputError] : requestError}
        value={customerEmail}
        onChangeText={(text) => {
          setCustomerEmail(text.trim());
          setInputError(undefined);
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
    </SignInStep>
  );
}

/** Names under which the web shop uses this code. */
export { EmailForm as CheckUserEmailExistsForm };
