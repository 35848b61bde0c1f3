/** The second step: the code that was sent to the shopper's number. Its last digit submits it. */
import { useEffect, useEffectEvent, useState } from 'react';
import { Keyboard, Text, View } from 'react-native';
import { useDispatch, useSelector } from 'react-redux';
import { SOMETHING_WENT_WRONG_TRY_LATER } from '@/config/appConstants';
import { onSmsCode } from '@/platform/smsCode';
import { getServiceError } from '@/services/http';
import { openSignUpFun } from '@/services/session/signInOverlay';
import { getUserResponse } from '@/services/session/user';
import { useSubmit } from '@/services/useRequest';
import { createStyles } from '@/ui/theme';
import { useAutoDismiss } from '@/ui/useAutoDismiss';
import { AnnouncedText } from '@/ui/views/AnnouncedText';
import { Spinner } from '@/ui/views/Spinner';
import { TextLink } from '@/ui/views/TextLink';
import { useCountdown } from '@/ui/views/useCountdown';
import {
  clearMobileEmailVerifyOtp,
  closeMobileEmailVerify,
  codeCheck,
  DIALLING_CODE,
  getMobileLoginReducerData,
  loginCode,
  type MobileLogin,
} from '../state/mobileLogin';
import { authTexts } from '../state/texts';
import { CODE_LENGTH, CodeBoxes } from './CodeBoxes';
import { closeOtpStep } from './closeSteps';
import { Cross, SignInPane } from './SignInPane';

const { otpExpired, otpLimitExist, otpRequired, userDisabled, wrongOtp } = authTexts;

/** What the shopper is told of an outcome; any other is not worth a word. */
const OUTCOMES: Readonly<Record<string, string>> = {
  EXPIRED_OTP_FOR_MOBILE_NUMBER_VERIFICATION: otpExpired,
  MOBILE_LOGIN_RESEND_OTP_REQUEST_LIMIT_EXCEEDED: otpLimitExist,
  MOBILE_LOGIN_VERIFY_OTP_VERIFICATION_LIMIT_EXCEEDED: otpLimitExist,
  WRONG_OTP_FOR_MOBILE_NUMBER_VERIFICATION: wrongOtp,
  'invalid.mobile.otp': wrongOtp,
  'User is disabled': userDisabled,
};
/** The same for requests that failed; of any other the shopper learns that it did. */
const ERRORS: Readonly<Record<string, string>> = {
  INVALID_MOBILE_OTP: wrongOtp,
  'invalid.mobile.otp': otpRequired,
};

const clock = (seconds: number) =>
  [Math.floor(seconds / 60) % 60, seconds % 60].map((part) => String(part).padStart(2, '0')).join(':');

/** When another code may be asked for, and the way to do it. */
function Resend({ sentOtp, onResend }: { sentOtp: MobileLogin; onResend: () => void }) {
  const { fetching } = useSelector(getMobileLoginReducerData);
  const left = useCountdown(sentOtp.resendExpiryCounterInSeconds ?? 30, sentOtp);
  if (left < 0) {
    return (
      <TextLink
        label={authTexts.resendOtpNow}
        onPress={onResend}
        disabled={fetching}
        testID="resendOtp_now_click"
      />
    );
  }
  return sentOtp.resendOtp ? (
    <Text testID="resendOtp_attempts_text" style={styles.text}>
      {authTexts.resendOtpAttempts}{' '}
      <Text testID="resendOtp_attempts_timer" style={styles.strong}>
        {clock(left)}
      </Text>
    </Text>
  ) : (
    <Text testID="resendOtp_text" style={styles.text}>
      {authTexts.resendOtp}{' '}
      <Text testID="resendOtp_timer" style={styles.strong}>
        {clock(left)}
      </Text>
    </Text>
  );
}

export function MobileVerifyOtpAutofillForm({ sentOtp }: { sentOtp: MobileLogin }) {
  const dispatch = useDispatch();
  const { send: sendCode } = useSubmit(loginCode);
  // Of any sending: whoever registers too late has asked for the code before they came here.
  const { error: sendingFailure } = useSelector(getMobileLoginReducerData);
  const verification = useSubmit(codeCheck);
  const { fetching: fetchingUser } = useSelector(getUserResponse);
  const [code, setCode] = useState('');
  const [isEdited, setEdited] = useState(false);
  const { signInMobile = '' } = sentOtp;
  const busy = verification.fetching || fetchingUser;

  const errorMessage = verification.error ? getServiceError(verification.error).message : undefined;
  useAutoDismiss(errorMessage === 'invalid.mobile.otp' && verification.error, 5000, () =>
    dispatch(clearMobileEmailVerifyOtp()),
  );
  const refusal = sendingFailure && 'res' in sendingFailure ? sendingFailure.res.message : undefined;
  const mistake = ERRORS[errorMessage ?? ''];
  // Such a code is as good as before: its boxes are empty for another try.
  const isUnchecked = !!verification.error && !mistake;
  const isUnsent = !code && !!sendingFailure && !('res' in sendingFailure);
  const messages = new Set(
    [verification.data.message, sentOtp.message, refusal]
      .map((outcome = '') => OUTCOMES[outcome])
      .concat(mistake, isUnchecked || isUnsent ? SOMETHING_WENT_WRONG_TRY_LATER : undefined)
      .filter((text) => text !== undefined),
  );
  const shown = isEdited ? [] : [...messages];

  const enter = (text: string) => {
    if (busy) return;
    setCode(text);
    setEdited(text.length < CODE_LENGTH);
    if (text.length < CODE_LENGTH) return;
    Keyboard.dismiss();
    verification.send({ signInMobile, mobileOTP: text });
  };
  const enterReceived = useEffectEvent(enter);
  useEffect(() => onSmsCode(CODE_LENGTH, (received) => enterReceived(received)), []);
  const resend = () => {
    setCode('');
    setEdited(false);
    dispatch(clearMobileEmailVerifyOtp());
    sendCode({ signInMobile: signInMobile.replace(DIALLING_CODE, ''), resendOtp: true });
  };
  const change = () => {
    dispatch(closeMobileEmailVerify());
    dispatch(clearMobileEmailVerifyOtp());
    dispatch(openSignUpFun());
  };

  return (
    <SignInPane
      title={authTexts.signUporSignIn}
      lead={authTexts.enjoyCon}
      exit={<Cross onPress={() => closeOtpStep.forEach(dispatch)} />}
      titleTestID="mobile_verify_form_title"
    >
      <View style={styles.step}>
        <Text testID="mobile_verify_with_otp_text" style={styles.subtitle}>
          {authTexts.verifywithOtp}
        </Text>
        <View style={styles.sentTo}>
          <Text testID="sent_to_text" style={styles.text}>
            sent to {signInMobile}
          </Text>
          <TextLink label={authTexts.mobileVerifyChange} onPress={change} testID="change_mobile_click" />
        </View>
      </View>
      <CodeBoxes code={isUnchecked && !isEdited ? '' : code} onChange={enter} isWrong={shown.length > 0} />
      {shown.map((message) => (
        <AnnouncedText key={message} style={styles.error} testID="error_text">
          {message}
        </AnnouncedText>
      ))}
      {!messages.has(otpLimitExist) && <Resend sentOtp={sentOtp} onResend={resend} />}
      {busy && (
        <View testID="mobile_verify_form_loader" style={styles.busy}>
          <Spinner />
        </View>
      )}
    </SignInPane>
  );
}

const styles = createStyles(({ palette, typography, texts }) => ({
  step: { gap: 4 },
  subtitle: texts.heading,
  sentTo: { flexDirection: 'row', flexWrap: 'wrap', columnGap: 8 },
  text: texts.quiet,
  strong: { fontFamily: typography.fontFamilyBold, color: palette.text.primary },
  error: { fontFamily: typography.fontFamily, fontSize: 14, lineHeight: 20, color: palette.common.errorIcon },
  // The spinner turns below the last line.
  busy: {
    position: 'absolute',
    inset: 0,
    bottom: -36,
    alignItems: 'center',
    justifyContent: 'flex-end',
    backgroundColor: palette.background.lightSage,
  },
}));
