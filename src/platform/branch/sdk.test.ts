import { waitFor } from '@testing-library/react-native';
import { DeviceEventEmitter } from 'react-native';
import { mockNativeModules } from '../../../jest/nativeModules';
import type * as recorder from './index';
import * as sdk from './sdk';

const branch: typeof recorder = sdk;

const doNothing = () => undefined;
const LAUNCH = { params: { '+clicked_branch_link': true, $canonical_url: '/in/en/p/1' } };
const phone = {
  RNBranch: {
    INIT_SESSION_START: 'started',
    INIT_SESSION_SUCCESS: 'opened',
    INIT_SESSION_ERROR: 'failed',
    redeemInitSessionResult: async () => LAUNCH,
    notifyNativeToInit: doNothing,
    createUniversalObject: async ({ canonicalIdentifier }: { canonicalIdentifier: string }) => ({
      ident: `item ${canonicalIdentifier}`,
    }),
    logEvent: async () => null,
  },
  RNBranchEventEmitter: { addListener: doNothing, removeListeners: doNothing },
};
const kurta = {
  title: 'Kurta',
  contentImageUrl: '',
  contentMetadata: { price: 499.5, currency: 'INR', quantity: '1', sku: '1-S' },
};
const purchase = {
  items: [{ canonicalIdentifier: '1-S', ...kurta }],
  revenue: 499.5,
  currency: 'INR',
  transactionId: '42',
};

test("if the link service's native code is missing, calls to it only log errors", () => {
  // Load the SDK separately, because it remembers that its native code is missing.
  jest.isolateModules(() => {
    const branchWithoutNativeCode: typeof recorder = require('./sdk');
    const logged = jest.spyOn(console, 'error').mockImplementation();
    branchWithoutNativeCode.onLinkOpening(doNothing)();
    branchWithoutNativeCode.logEvent('PURCHASE', purchase);
    expect(logged.mock.calls).toEqual(Array(2).fill(['Link service failed:', expect.any(String)]));
    logged.mockRestore();
  });
});

describe('with the native code', () => {
  let nativeCalls: unknown[][];
  beforeAll(() => {
    jest.spyOn(console, 'info').mockImplementation();
    nativeCalls = mockNativeModules(phone);
  });

  test("the listener receives the link that opened the app, and later links until it's removed", async () => {
    const listener = jest.fn();
    const stop = branch.onLinkOpening(listener);
    await waitFor(() => expect(listener.mock.calls).toMatchObject([[LAUNCH]]));
    // An iPhone keeps the link that started the app until this call.
    expect(nativeCalls).toContainEqual(['notifyNativeToInit']);
    const next = { params: { '+clicked_branch_link': false, '+non_branch_link': '/in/en/p/2' } };
    DeviceEventEmitter.emit('started', { uri: null });
    DeviceEventEmitter.emit('opened', next);
    DeviceEventEmitter.emit('failed', { error: 'offline' });
    expect(listener.mock.calls.slice(1)).toEqual([[next], [{ error: 'offline' }]]);
    stop();
    await waitFor(() => {
      listener.mockClear();
      DeviceEventEmitter.emit('opened', next);
      expect(listener).not.toHaveBeenCalled();
    });
  });

  test('if Android reports a link again at each return to the app, the listener receives it once', async () => {
    const listener = jest.fn();
    const createOpening = (link: string) => ({
      params: { '+clicked_branch_link': false, '+non_branch_link': `kvauralisin://in/en/${link}` },
    });
    /** Lets the SDK report an opened link, and returns whether the listener was called. */
    const isReported = (opening: object) => {
      listener.mockClear();
      DeviceEventEmitter.emit('opened', opening);
      return listener.mock.calls.length === 1;
    };
    const reportStart = () => DeviceEventEmitter.emit('started', { uri: null });
    const failure = { error: 'offline' };

    const stop = branch.onLinkOpening(listener);
    await waitFor(() => expect(isReported(failure)).toBe(true));
    expect(isReported(createOpening('p/1'))).toBe(true);
    expect(isReported(createOpening('p/1'))).toBe(false);
    reportStart();
    expect(isReported(createOpening('p/1'))).toBe(true);
    reportStart();
    expect(isReported(failure)).toBe(true);
    expect(isReported(createOpening('p/2'))).toBe(true);
    reportStart();
    expect(isReported({ params: { '+clicked_branch_link': false } })).toBe(true);
    expect(isReported(createOpening('p/2'))).toBe(true);
    stop();
    await waitFor(() => expect(isReported(failure)).toBe(false));

    // The shopper closes the app with Back and taps the same link again. The app then subscribes again.
    const stopAgain = branch.onLinkOpening(listener);
    await waitFor(() => expect(isReported(failure)).toBe(true));
    expect(isReported(createOpening('p/2'))).toBe(true);
    expect(isReported(createOpening('p/2'))).toBe(false);
    expect(isReported(createOpening('p/3'))).toBe(true);
    stopAgain();
  });

  test('a purchase is reported after its products', async () => {
    nativeCalls.length = 0;
    branch.logEvent('PURCHASE', purchase);
    const metadata = { ...kurta.contentMetadata, price: '499.5', quantity: 1 };
    await waitFor(() =>
      expect(nativeCalls).toEqual([
        ['createUniversalObject', { canonicalIdentifier: '1-S', ...kurta, contentMetadata: metadata }],
        ['logEvent', ['item 1-S'], 'PURCHASE', { revenue: '499.5', currency: 'INR', transactionID: '42' }],
      ]),
    );
  });
});
