/** Reports events to the social network. Native code starts its SDK, with the keys in the build's settings. */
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
