/**
 * Functions that handle cookies in the web shop. The app has no cookies and keeps these values in its key-value
 * storage.
 */
import {
  COOKIE_NAME_FOR_ADDRESSID,
  COOKIE_NAME_FOR_CITY,
  COOKIE_NAME_FOR_GEOSEGMENT,
  COOKIE_NAME_FOR_PIN_CODE,
} from '@/config/appConstants';
import { logFailure } from '@/platform/log';
import { removeStoredValues } from '../storage';

interface Cookie {
  cname: string;
  cvalue: string;
  exdays: number;
  secure: boolean;
  pdomain: boolean;
  path?: string;
}

/** Always returns undefined, because the app has no cookies. */
export const getCookieStub = (_name: string): string | undefined => undefined;
/** Does nothing, because the app has no cookies. */
export const setCookieStub = (_cookie: Cookie) => undefined;

/** Builds the text of a `Cookie` header. If a value can't be encoded, leaves it and all later ones out. */
export function stringifyCookie(cookies: Readonly<Record<string, string>> = {}) {
  const pairs: string[] = [];
  try {
    for (const [name, value] of Object.entries(cookies)) pairs.push(`${name}=${encodeURIComponent(value)}`);
  } catch (error) {
    logFailure('Error in building cookies', error);
  }
  return pairs.join('; ');
}

export const getResponseField = <Value>(response: Readonly<Record<string, Value>>, name: string) =>
  response[name];

const USER_GROUPS_KEY = '_kvnuh';
const EMAIL_KEY = '_kvnemail';
const IS_EMPLOYEE_KEY = '_kvnuemp';
const ACCESS_TOKEN_KEY = 'loggedIn_access_token';
const CART_ID_KEY = '_kvnub';

/**
 * Removes the shopper's details, their access token, their cart's id and their delivery location. The app itself
 * removes all of the shopper's data, also the refresh token, when they sign out.
 */
export const removeStoredShopper = () =>
  removeStoredValues([
    USER_GROUPS_KEY,
    EMAIL_KEY,
    IS_EMPLOYEE_KEY,
    COOKIE_NAME_FOR_PIN_CODE,
    COOKIE_NAME_FOR_CITY,
    ACCESS_TOKEN_KEY,
    CART_ID_KEY,
  ]);

export const removeStoredCartIds = () => removeStoredValues([CART_ID_KEY, '_kvnubInstore']);
export const removeStoredAddressId = () => removeStoredValues([COOKIE_NAME_FOR_ADDRESSID]);
export const removeStoredGeoSegment = () => removeStoredValues([COOKIE_NAME_FOR_GEOSEGMENT]);

/** Names under which the web shop uses this code. */
export {
  getCookieStub as getCookie,
  getResponseField as getCookieFromResponse,
  removeStoredAddressId as removeAddressIdFromCookies,
  removeStoredCartIds as removeGuestUserCookies,
  removeStoredGeoSegment as removeGeoSegmentFromCookies,
  removeStoredShopper as removeUserCookie,
  setCookieStub as setCookie,
};
