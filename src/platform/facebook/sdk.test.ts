import { waitFor } from '@testing-library/react-native';
import { mockNativeModules } from '../../../jest/nativeModules';
import type * as recorder from './index';
import * as sdk from './sdk';

const facebook: typeof recorder = sdk;
const done = () => undefined;

test('the social network is told of an event with what it counts for, and of a purchase', async () => {
  const told = mockNativeModules({
    FBAppEventsLogger: { getConstants: done, logEvent: done, logPurchase: done },
    FBAccessToken: { addListener: done, removeListeners: done },
  });
  facebook.logEvent('fb_mobile_add_to_cart', { currency: 'INR' }, 499);
  facebook.logEvent('fb_mobile_search', { fb_search_string: 'kurta' });
  facebook.logPurchase(998, 'INR', { _num_items: 2 });
  await waitFor(() =>
    expect(told).toEqual([
      ['getConstants'],
      ['logEvent', 'fb_mobile_add_to_cart', 499, { currency: 'INR' }],
      ['logEvent', 'fb_mobile_search', 0, { fb_search_string: 'kurta' }],
      ['logPurchase', 998, 'INR', { _num_items: 2 }],
    ]),
  );
});
