/** The delivery location in the phone's storage. */
import {
  COOKIE_NAME_FOR_ADDRESSID,
  COOKIE_NAME_FOR_CITY,
  COOKIE_NAME_FOR_GEOSEGMENT,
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

export const getGeoSegmentDataFromCookie = async () => ({
  city: await getKey(COOKIE_NAME_FOR_CITY),
  pincode: await getKey(COOKIE_NAME_FOR_PIN_CODE),
  geoSegment: await getKey(COOKIE_NAME_FOR_GEOSEGMENT),
});
