import { waitFor } from '@testing-library/react-native';
import { DeviceEventEmitter } from 'react-native';
import { mockNativeModules } from '../../../jest/nativeModules';
import type * as recorder from './index';
import * as sdk from './sdk';

const { onSmsCode }: typeof recorder = sdk;
const doNothing = async () => undefined;

test("the listener receives codes of the right length from text messages until it's removed", async () => {
  const nativeCalls = mockNativeModules({
    ReactNativeSmsUserConsent: {
      ...{ startNativeSmsListener: doNothing, stopNativeSmsListener: doNothing },
      ...{ addListener: doNothing, removeListeners: doNothing },
    },
  });
  const listener = jest.fn();
  const stop = onSmsCode(5, listener);
  await waitFor(() => expect(nativeCalls).toContainEqual(['addListener', 'AKV_SMS_RETRIEVED']));
  const texts = ['12345 is your code', 'Order 2026123: code23456.', 'Call 9876543210', '1234', undefined];
  for (const sms of texts) DeviceEventEmitter.emit('AKV_SMS_RETRIEVED', { sms });
  stop();
  await waitFor(() => expect(nativeCalls).toContainEqual(['stopNativeSmsListener']));
  DeviceEventEmitter.emit('AKV_SMS_RETRIEVED', { sms: texts[0] });
  expect(listener.mock.calls).toEqual([['12345'], ['23456']]);
});
