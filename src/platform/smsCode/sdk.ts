/** Android's own dialog, which asks the shopper about each message that may hold a code. */
import { createSdkCaller } from '../createSdkCaller';

const callSmsReader = createSdkCaller(
  'Text messages',
  () =>
    require('@eabdullazyanov/react-native-sms-user-consent') as typeof import('@eabdullazyanov/react-native-sms-user-consent'),
);

export function onSmsCode(length: number, listener: (code: string) => void) {
  // Part of a longer number is no code.
  const pattern = `(?<!\\d)\\d{${length}}(?!\\d)`;
  const started = callSmsReader(({ startSmsHandling, retrieveVerificationCode }) =>
    startSmsHandling((event) => {
      const code = retrieveVerificationCode(event?.sms ?? '', pattern);
      if (code) listener(code);
    }),
  );
  return () => void started.then((stop) => stop?.());
}
