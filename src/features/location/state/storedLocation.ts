/** The delivery location in the phone's storage. */
import {
  COOKIE_NAME_FOR_ADDRESSID,
  COOKIE_NAME_FOR_CITY,
  COOKIE_NAME_FOR_GEOSEGMENT,
  COOKIE_NAME_FOR_HANDLING_PINCODE_ERRORS,
  COOKIE_NAME_FOR_PIN_CODE,
} from '@/config/appConstants';
import { readStoredValue, storeValue } from '@/services/storage';

interface StoredLocation {
  pincode?: string;
  city?: string;
  geosegment?: string;
  /** Id of the saved address. Empty if the location isn't a saved address. */
  addressId?: string;
}

/** Stores the delivery location on the phone. */
export async function storeLocation({
  pincode = '',
  city = '',
  geosegment = '',
  addressId = '',
}: StoredLocation) {
  await storeValue(COOKIE_NAME_FOR_PIN_CODE, pincode);
  await storeValue(COOKIE_NAME_FOR_CITY, city);
  await storeValue(COOKIE_NAME_FOR_GEOSEGMENT, geosegment);
  await storeValue(COOKIE_NAME_FOR_ADDRESSID, addressId);
}

/**
 * Stores the pincode that the shopper has chosen outside the checkout. The checkout of the web shop compares it with
 * that of the chosen address. The app stores the same keys as the web shop, but doesn't read this one.
 */
export const storePincodeForWebCheckout = (pincode: string | undefined) =>
  storeValue(COOKIE_NAME_FOR_HANDLING_PINCODE_ERRORS, pincode);

export async function readStoredLocation() {
  const [city, pincode, geoSegment] = await Promise.all([
    readStoredValue(COOKIE_NAME_FOR_CITY),
    readStoredValue(COOKIE_NAME_FOR_PIN_CODE),
    readStoredValue(COOKIE_NAME_FOR_GEOSEGMENT),
  ]);
  return { city, pincode, geoSegment };
}

/** Names under which the web shop uses this code. */
export { readStoredLocation as getGeoSegmentDataFromCookie, storeLocation as manageGeoSegmentCookies };
