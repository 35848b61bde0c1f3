import { type ComponentProps, useRef, useState } from 'react';
import { Pressable, Text, type TextInput } from 'react-native';
import { useDispatch, useSelector } from 'react-redux';
import { SOMETHING_WENT_WRONG_TRY_LATER } from '@/config/appConstants';
import { cleanTypedName, validateName } from '@/services/formValidators';
import { reportSignInEvent } from '@/services/reports';
import { getUserResponse } from '@/services/session/user';
import { useSubmit } from '@/services/useRequest';
import { createStyles } from '@/ui/theme';
import { useAutoDismiss } from '@/ui/useAutoDismiss';
import { AnnouncedText } from '@/ui/views/AnnouncedText';
import { Button } from '@/ui/views/Button';
import { CheckboxIcon } from '@/ui/views/CheckboxIcon';
import { ResponsivePair } from '@/ui/views/ResponsivePair';
import { TextField } from '@/ui/views/TextField';
import {
  codeRequest,
  DIALLING_CODE,
  getSignInCodeResponse,
  openCodeStepWithData,
} from '../state/mobileLogin';
import { getEmailCheckResponse, registration } from '../state/registration';
import { authTexts } from '../state/texts';
import { closeEmailStepActions } from './closeSteps';
import { CloseButton, SignInStep } from './SignInStep';
import { TermsNotice } from './TermsNotice';

const INVALID_CODE_DURATION_MS = 10000;

const FIELDS = [
  ['firstName', 'given-name'],
  ['lastName', 'family-name'],
] as const;
type Field = (typeof FIELDS)[number][0];
type NameError = 'reqMsg' | 'invalidAlphabet';

function getNameError(name: string): NameError | undefined {
  if (!name) return 'reqMsg';
  const hasInvalidLetters = validateName(name) !== undefined;
  return hasInvalidLetters ? 'invalidAlphabet' : undefined;
}

/** Last step of the registration, which asks for the shopper's name. */
export function UserDetailsForm({ onGoBack }: { onGoBack: () => void }) {
  const dispatch = useDispatch();
  const { signInMobile = '', mobileOTP = '' } = useSelector(getSignInCodeResponse).data;
  const { customerEmail } = useSelector(getEmailCheckResponse).data;
  const { data: response, fetched, fetching, send, clearResponse } = useSubmit(registration);
  const { fetching: fetchingUser } = useSelector(getUserResponse);
  const { send: sendCode } = useSubmit(codeRequest);
  const [names, setNames] = useState<Record<Field, string>>({ firstName: '', lastName: '' });
  const [nameErrors, setNameErrors] = useState<Partial<Record<Field, NameError>>>({});
  const [isKVZEnable, setKVZEnable] = useState(true);
  const lastNameInput = useRef<TextInput>(null);
  const busy = fetching || fetchingUser;

  const isCodeInvalid = response.message === 'invalid.mobile.otp';
  const isCodeExpired = response.message === 'EXPIRED_OTP_FOR_MOBILE_NUMBER_VERIFICATION';
  const needsNewCode = isCodeInvalid || isCodeExpired;
  useAutoDismiss(isCodeInvalid && response, INVALID_CODE_DURATION_MS, clearResponse);

  const requestNewCode = () => {
    closeEmailStepActions.forEach(dispatch);
    dispatch(openCodeStepWithData({ signInMobile, resendExpiryCounterInSeconds: -1 }));
    sendCode({ signInMobile: signInMobile.replace(DIALLING_CODE, ''), resendOtp: true });
  };

  const handleContinue = () => {
    if (busy) return;
    // The backend would reject the registration again, so the shopper needs a new code first.
    if (needsNewCode) return requestNewCode();

    const shopper = { firstName: cleanTypedName(names.firstName), lastName: cleanTypedName(names.lastName) };
    const errors = { firstName: getNameError(shopper.firstName), lastName: getNameError(shopper.lastName) };
    setNameErrors(errors);
    if (errors.firstName || errors.lastName) return;
    send({ ...shopper, isKVZEnable, signInMobile, mobileOTP, customerEmail: customerEmail || false });
    void reportSignInEvent({
      eventAction: 'entered name',
      eventLabel: 'regular',
      eventValue: customerEmail ? 1 : 0,
    });
  };

  return (
    <SignInStep
      title={authTexts.nameFormTitle}
      exitButton={<CloseButton onPress={() => closeEmailStepActions.forEach(dispatch)} />}
    >
      <ResponsivePair>
        {FIELDS.map(([field, autoComplete]) => {
          const nameError = nameErrors[field];
          const keyboardProps: Partial<ComponentProps<typeof TextField>> =
            field === 'firstName'
              ? {
                  autoFocus: true,
                  returnKeyType: 'next',
                  submitBehavior: 'submit',
                  onSubmitEditing: () => lastNameInput.current?.focus(),
                }
              : { ref: lastNameInput, onSubmitEditing: handleContinue };
          return (
            <TextField
              key={field}
              {...keyboardProps}
              label={authTexts[field].label}
              error={nameError && authTexts[field][nameError]}
              value={names[field]}
              onChangeText={(text) => {
                // Autofill may change both fields at once, so use the latest state.
                setNames((previous) => ({ ...previous, [field]: text }));
                setNameErrors((previous) => ({ ...previous, [field]: undefined }));
              }}
              autoComplete={autoComplete}
            />
          );
        })}
      </ResponsivePair>
      {fetched && (
        <AnnouncedText style={styles.error}>
          {needsNewCode ? authTexts.mobileOtpExpired : SOMETHING_WENT_WRONG_TRY_LATER}
        </AnnouncedText>
      )}
      <Pressable
        style={styles.checkbox}
        onPress={() => setKVZEnable(!isKVZEnable)}
        accessibilityRole="checkbox"
        aria-checked={isKVZEnable}
      >
        <CheckboxIcon isChecked={isKVZEnable} />
        <Text style={styles.text}>{authTexts.joinRewards}</Text>
      </Pressable>
      <TermsNotice closeActions={closeEmailStepActions} />
      <ResponsivePair>
        <Button label="Go Back" onPress={onGoBack} outlined />
        <Button label={authTexts.continue} onPress={handleContinue} busy={busy} />
      </ResponsivePair>
    </SignInStep>
  );
}

const styles = createStyles(({ palette, typography }) => ({
  error: { fontFamily: typography.fontFamily, fontSize: 14, lineHeight: 20, color: palette.common.errorIcon },
  checkbox: { minHeight: 44, flexDirection: 'row', alignItems: 'center', gap: 12 },
  text: { flex: 1, fontFamily: typography.fontFamily, fontSize: 15, color: palette.text.primary },
}));
