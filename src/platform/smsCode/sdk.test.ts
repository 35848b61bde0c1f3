import { waitFor } from '@testing-library/react-native';
import { DeviceEventEmitter } from 'react-native';
import { mockNativeModules } from '../../../jest/nativeModules';
import type * as recorder from './index';
import * as sdk from './sdk';

const { onSmsCode }: typeof recorder = sdk;
const done = async () => undefined;

test('codes of the wanted length are read from messages until nobody listens', async () => {
  const told = mockNativeModules({
    ReactNativeSmsUserConsent: {
      ...{ startNativeSmsListener: done, stopNativeSmsListener: done },
      ...{ addListener: done, removeListeners: done },
    },
  });
  const listener = jest.fn();
  const stop = onSmsCode(5, listener);
  await waitFor(() => expect(told).toContainEqual(['addListener', 'AKV_SMS_RETRIEVED']));
  const texts = ['12345 is your code', 'Order 2026123: code23456.', 'Call 9876543210', '1234', undefined];
  for (const sms of texts) DeviceEventEmitter.emit('AKV_SMS_RETRIEVED', { sms });
  stop();
  await waitFor(() => expect(told).toContainEqual(['stopNativeSmsListener']));
  DeviceEventEmitter.emit('AKV_SMS_RETRIEVED', { sms: texts[0] });
  expect(listener.mock.calls).toEqual([['12345'], ['23456']]);
});
