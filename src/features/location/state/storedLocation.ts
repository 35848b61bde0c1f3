/** The delivery location in the phone's storage. */
import {
  COOKIE_NAME_FOR_ADDRESSID,
  COOKIE_NAME_FOR_CITY,
  COOKIE_NAME_FOR_GEOSEGMENT,
  COOKIE_NAME_FOR_HANDLING_PINCODE_ERRORS,
  COOKIE_NAME_FOR_PIN_CODE,
} from '@/config/appConstants';
import { getKey, setKey } from '@/services/storage';

interface StoredLocation {
  pincode?: string;
  city?: string;
  geosegment?: string;
  /** Id of the saved address. Empty if the location isn't a saved address. */
  addressId?: string;
}

/** Stores the delivery location on the phone. */
export async function manageGeoSegmentCookies({
  pincode = '',
  city = '',
  geosegment = '',
  addressId = '',
}: StoredLocation) {
  await setKey(COOKIE_NAME_FOR_PIN_CODE, pincode);
  await setKey(COOKIE_NAME_FOR_CITY, city);
  await setKey(COOKIE_NAME_FOR_GEOSEGMENT, geosegment);
  await setKey(COOKIE_NAME_FOR_ADDRESSID, addressId);
}

/**
 * Stores the pincode that the shopper has chosen outside the checkout. The checkout of the web shop compares it with
 * that of the chosen address. The app stores the same keys as the web shop, but doesn't read this one.
 */
export const storePincodeForWebCheckout = (pincode: string | undefined) =>
  setKey(COOKIE_NAME_FOR_HANDLING_PINCODE_ERRORS, pincode);

export async function getGeoSegmentDataFromCookie() {
  const [city, pincode, geoSegment] = await Promise.all([
    getKey(COOKIE_NAME_FOR_CITY),
    getKey(COOKIE_NAME_FOR_PIN_CODE),
    getKey(COOKIE_NAME_FOR_GEOSEGMENT),
  ]);
  return { city, pincode, geoSegment };
}
