/** The social network itself. The phone's own code starts it, with the keys of the build's settings. */
import { createSdkCaller } from '../createSdkCaller';

const callFacebook = createSdkCaller(
  'Social events',
  () => require('react-native-fbsdk-next') as typeof import('react-native-fbsdk-next'),
);

export const logEvent = (name: string, parameters: object, value = 0) =>
  void callFacebook(({ AppEventsLogger }) => AppEventsLogger.logEvent(name, value, { ...parameters }));

export const logPurchase = (amount: number, currency: string, parameters: object) =>
  void callFacebook(({ AppEventsLogger }) =>
    AppEventsLogger.logPurchase(amount, currency, { ...parameters }),
  );
