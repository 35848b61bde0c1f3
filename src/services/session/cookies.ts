/**
 * Functions that handle cookies in the web shop. The app has no cookies and keeps these values in its key-value
 * storage, so `getCookie` and `setCookie` do nothing here.
 */
import {
  COOKIE_NAME_FOR_ADDRESSID,
  COOKIE_NAME_FOR_CITY,
  COOKIE_NAME_FOR_GEOSEGMENT,
  COOKIE_NAME_FOR_PIN_CODE,
} from '@/config/appConstants';
import { logFailure } from '@/platform/log';
import { removeItems } from '../storage';

interface Cookie {
  cname: string;
  cvalue: string;
  exdays: number;
  secure: boolean;
  pdomain: boolean;
  path?: string;
}

export const getCookie = (_name: string): string | undefined => undefined;
export const setCookie = (_cookie: Cookie) => undefined;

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

export const getCookieFromResponse = <Value>(response: Readonly<Record<string, Value>>, name: string) =>
  response[name];

/** Removes the shopper's details, their cart's id and their delivery location. */
export const removeUserCookie = () =>
  removeItems([
    '_kvnuh',
    '_kvnemail',
    '_kvnuemp',
    COOKIE_NAME_FOR_PIN_CODE,
    COOKIE_NAME_FOR_CITY,
    'loggedIn_access_token',
    '_kvnub',
  ]);
export const removeGuestUserCookies = () => removeItems(['_kvnub', '_kvnubInstore']);
export const removeAddressIdFromCookies = () => removeItems([COOKIE_NAME_FOR_ADDRESSID]);
export const removeGeoSegmentFromCookies = () => removeItems([COOKIE_NAME_FOR_GEOSEGMENT]);
