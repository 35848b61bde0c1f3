import { waitFor } from '@testing-library/react-native';
import { mockNativeModules } from '../../../jest/nativeModules';
import type * as recorder from './index';
import * as sdk from './sdk';

const firebase: typeof recorder = sdk;

const doNothing = () => undefined;
const phone = {
  NativeRNFBTurboApp: {
    NATIVE_FIREBASE_APPS: [{ appConfig: { name: '[DEFAULT]' }, options: {} }],
    ...{ eventsNotifyReady: doNothing, eventsAddListener: doNothing, eventsRemoveListener: doNothing },
    ...{ addListener: doNothing, removeListeners: doNothing },
  },
  NativeRNFBTurboAnalytics: { logEvent: async () => null },
  NativeRNFBTurboPerf: { startTrace: doNothing, stopTrace: doNothing },
};

test("if Firebase's native code is missing, calls to it only log errors", async () => {
  const logged = jest.spyOn(console, 'error').mockImplementation();
  firebase.startFirebase();
  firebase.logEvent('view_cart', {});
  firebase.startTrace('Home', {})();
  expect(logged).toHaveBeenCalledWith('Analytics failed:', 'Error');
  logged.mockRestore();
});

describe('with the native code', () => {
  let nativeCalls: unknown[][];
  beforeAll(() => {
    nativeCalls = mockNativeModules(phone);
  });
  beforeEach(() => {
    nativeCalls.length = 0;
  });

  test.each<[what: string, report: () => void, calls: unknown[][]]>([
    [
      'an event',
      () => firebase.logEvent('view_cart', { value: 499, items: [{ item_id: 'a' }] }),
      [['logEvent', 'view_cart', { value: 499, items: [{ item_id: 'a' }] }]],
    ],
    [
      'the loading time of a page',
      () => firebase.startTrace('Home', { screen: 'Home' })(),
      [
        ['startTrace', expect.any(Number), 'Home'],
        ['stopTrace', expect.any(Number), { metrics: {}, attributes: { screen: 'Home' } }],
      ],
    ],
  ])('Firebase gets %s', async (_, report, calls) => {
    report();
    await waitFor(() => expect(nativeCalls).toEqual(calls));
  });
});
