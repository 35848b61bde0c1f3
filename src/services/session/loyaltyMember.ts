/** The shopper's loyalty card number, for reports, and their position, for finding the store that they are in. */
import { getCurrentPosition } from '@/platform/position';
import { getKey } from '../storage';
import { hasSession } from './userStatus';

/**
 * Returns the card number, a fixed text for a member without a card, or an empty text for a guest. Reads it from the
 * storage each time, so that the next report after a sign-in has the new number.
 */
export async function getLoyaltyMemberId() {
  const [isSignedIn, memberId] = await Promise.all([hasSession(), getKey('_kvzid')]);
  return memberId || (isSignedIn ? 'Non-KVZ customer' : '');
}

/** Precise enough to find out whether the shopper is in a store. `maximumAge` and `timeout` are milliseconds. */
export const geoSettings = { enableHighAccuracy: true, maximumAge: 60000, timeout: 10000 };

export async function getUserGeoLocation() {
  const { location, error } = await getCurrentPosition(geoSettings);
  return {
    isSuccess: !error,
    location: location ?? { latitude: '', longitude: '' },
    locationError: error,
  };
}
