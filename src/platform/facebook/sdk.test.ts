import { waitFor } from '@testing-library/react-native';
import { mockNativeModules } from '../../../jest/nativeModules';
import type * as recorder from './index';
import * as sdk from './sdk';

const facebook: typeof recorder = sdk;
const doNothing = () => undefined;

test('Facebook receives purchases and events; an event without a value is sent with the value 0', async () => {
  const nativeCalls = mockNativeModules({
    FBAppEventsLogger: { getConstants: doNothing, logEvent: doNothing, logPurchase: doNothing },
    FBAccessToken: { addListener: doNothing, removeListeners: doNothing },
  });
  facebook.logEvent('fb_mobile_add_to_cart', { currency: 'INR' }, 499);
  facebook.logEvent('fb_mobile_search', { fb_search_string: 'kurta' });
  facebook.logPurchase(998, 'INR', { _num_items: 2 });
  await waitFor(() =>
    expect(nativeCalls).toEqual([
      ['getConstants'],
      ['logEvent', 'fb_mobile_add_to_cart', 499, { currency: 'INR' }],
      ['logEvent', 'fb_mobile_search', 0, { fb_search_string: 'kurta' }],
      ['logPurchase', 998, 'INR', { _num_items: 2 }],
    ]),
  );
});
