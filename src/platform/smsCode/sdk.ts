/**
 * Reads the sign-in code from a text message. For each message, Android asks the shopper whether the app may read it.
 */
import { createSdkCaller } from '../createSdkCaller';

const callSmsReader = createSdkCaller(
  'Text messages',
  () =>
    require('@eabdullazyanov/react-native-sms-user-consent') as typeof import('@eabdullazyanov/react-native-sms-user-consent'),
);

export function onSmsCode(codeLength: number, listener: (code: string) => void) {
  // Ignores digits that are part of a longer number.
  const pattern = `(?<!\\d)\\d{${codeLength}}(?!\\d)`;
  const subscribing = callSmsReader(({ startSmsHandling, retrieveVerificationCode }) =>
    startSmsHandling((event) => {
      const code = retrieveVerificationCode(event?.sms ?? '', pattern);
      if (code) listener(code);
    }),
  );
  return () => void subscribing.then((unsubscribe) => unsubscribe?.());
}
