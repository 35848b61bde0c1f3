/** The shopper's loyalty card number, for reports, and their position, for finding the store that they are in. */
import { getCurrentPosition } from '@/platform/position';
import { readStoredValue } from '../storage';
import { isShopperSignedIn } from './userStatus';

/**
 * Returns the shopper's loyalty card number. For a signed-in shopper without a card, returns a fixed text, and for a
 * guest an empty text. Call this for each report, because the number changes when the shopper signs in.
 */
export async function getLoyaltyMemberId() {
  const [isSignedIn, memberId] = await Promise.all([isShopperSignedIn(), readStoredValue('_kvzid')]);
  return memberId || (isSignedIn ? 'Non-KVZ customer' : '');
}

/** Options for reading a position that is precise enough to find the store in which the shopper is. Times are in ms. */
export const geoSettings = { enableHighAccuracy: true, maximumAge: 60000, timeout: 10000 };

export async function getUserGeoLocation() {
  const { location, error } = await getCurrentPosition(geoSettings);
  return {
    isSuccess: !error,
    location: location ?? { latitude: '', longitude: '' },
    locationError: error,
  };
}
