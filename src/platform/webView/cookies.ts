/**
 * Clears the cookies when a shopper signs out. Otherwise, the web shop would still recognise the shopper, because on
 * Android, requests and web views share their cookies.
 */
import { type TurboModule, TurboModuleRegistry } from 'react-native';
import { createSdkCaller } from '../createSdkCaller';

interface Networking extends TurboModule {
  clearCookies(onDone: (hadAny: boolean) => void): void;
}

const callNetworking = createSdkCaller('Cookies', () =>
  TurboModuleRegistry.getEnforcing<Networking>('Networking'),
);

/** Number of payments that still need the cookies. */
let cookieUserCount = 0;
let isClearPending = false;

/** Clears all cookies. During a payment, this happens when the payment has ended, because the bank's page needs them. */
export function clearCookiesWhenUnused() {
  isClearPending = cookieUserCount > 0;
  if (!isClearPending) void callNetworking((networking) => networking.clearCookies(() => undefined));
}

/** Keeps the cookies from being cleared until the returned function is called. */
export function delayCookieClearing() {
  cookieUserCount += 1;
  return () => {
    cookieUserCount -= 1;
    if (isClearPending) clearCookiesWhenUnused();
  };
}
