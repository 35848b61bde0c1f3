import { waitFor } from '@testing-library/react-native';
import { mockNativeModules } from '../../../jest/nativeModules';
import type * as recorder from './index';
import * as sdk from './sdk';

const firebase: typeof recorder = sdk;

const done = () => undefined;
const phone = {
  NativeRNFBTurboApp: {
    NATIVE_FIREBASE_APPS: [{ appConfig: { name: '[DEFAULT]' }, options: {} }],
    ...{ eventsNotifyReady: done, eventsAddListener: done, eventsRemoveListener: done },
    ...{ addListener: done, removeListeners: done },
  },
  NativeRNFBTurboAnalytics: { logEvent: async () => null },
  NativeRNFBTurboPerf: { startTrace: done, stopTrace: done },
};

test('a phone without its native half goes on without Firebase', async () => {
  const logged = jest.spyOn(console, 'error').mockImplementation();
  firebase.startFirebase();
  firebase.logEvent('view_cart', {});
  firebase.startTrace('Home', {})();
  expect(logged).toHaveBeenCalledWith('Analytics failed:', 'Error');
  logged.mockRestore();
});

describe('with it', () => {
  let told: unknown[][];
  beforeAll(() => {
    told = mockNativeModules(phone);
  });
  beforeEach(() => {
    told.length = 0;
  });

  test.each<[what: string, tell: () => void, calls: unknown[][]]>([
    [
      'an event',
      () => firebase.logEvent('view_cart', { value: 499, items: [{ item_id: 'a' }] }),
      [['logEvent', 'view_cart', { value: 499, items: [{ item_id: 'a' }] }]],
    ],
    [
      'how long a page took',
      () => firebase.startTrace('Home', { screen: 'Home' })(),
      [
        ['startTrace', expect.any(Number), 'Home'],
        ['stopTrace', expect.any(Number), { metrics: {}, attributes: { screen: 'Home' } }],
      ],
    ],
  ])('Firebase is told %s', async (_, tell, calls) => {
    tell();
    await waitFor(() => expect(told).toEqual(calls));
  });
});
