/**
 * Clears the cookies when a shopper signs out. Otherwise, the web shop would still recognise them: Android keeps the
 * cookies of all requests and web views in one place.
 */
import { type TurboModule, TurboModuleRegistry } from 'react-native';
import { createSdkCaller } from '../createSdkCaller';

interface Networking extends TurboModule {
  clearCookies(onDone: (hadAny: boolean) => void): void;
}

const callNetworking = createSdkCaller('Cookies', () =>
  TurboModuleRegistry.getEnforcing<Networking>('Networking'),
);

/** Number of callers of `keepCookies` that still need the cookies. */
let activeKeepers = 0;
let isClearPending = false;

/** Clears all cookies. During a payment, waits until the bank's page no longer needs them. */
export function clearCookies() {
  isClearPending = activeKeepers > 0;
  if (!isClearPending) void callNetworking((networking) => networking.clearCookies(() => undefined));
}

/**
 * Keeps the cookies until the returned function is called. Use it during a payment, because the bank's page needs them.
 */
export function keepCookies() {
  activeKeepers += 1;
  return () => {
    activeKeepers -= 1;
    if (isClearPending) clearCookies();
  };
}
