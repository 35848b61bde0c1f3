/** What reports and store visits need to know of the shopper. */
import { currentPosition } from '@/platform/position';
import { getKey } from '../storage';
import { hasSession } from './userStatus';

/** Read anew for every report, so that a sign-in or a new loyalty card shows in the next one. */
export async function getLoyaltyMemberId() {
  const [isSignedIn, memberId] = await Promise.all([hasSession(), getKey('_kvzid')]);
  return memberId || (isSignedIn ? 'Non-KVZ customer' : '');
}

/** Precise enough to tell whether the shopper stands in a store. */
export const geoSettings = { enableHighAccuracy: true, maximumAge: 60000, timeout: 10000 };

export async function getUserGeoLocation() {
  const { location, error } = await currentPosition(geoSettings);
  return {
    isSuccess: !error,
    location: location ?? { latitude: '', longitude: '' },
    locationError: error,
  };
}
