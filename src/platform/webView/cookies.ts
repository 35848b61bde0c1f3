/** Android keeps the cookies of requests and of all web views in one place, so the web shop knows the shopper by them. */
import { type TurboModule, TurboModuleRegistry } from 'react-native';
import { createSdkCaller } from '../createSdkCaller';

interface Networking extends TurboModule {
  clearCookies(onDone: (hadAny: boolean) => void): void;
}

const callNetworking = createSdkCaller('Cookies', () =>
  TurboModuleRegistry.getEnforcing<Networking>('Networking'),
);

let activeKeepers = 0;
let isClearPending = false;

/** Forgets them all, or will once nobody needs them any more. */
export function clearCookies() {
  isClearPending = activeKeepers > 0;
  if (!isClearPending) void callNetworking((networking) => networking.clearCookies(() => undefined));
}

/** A bank would not know its customer again. Returns what lets them go. */
export function keepCookies() {
  activeKeepers += 1;
  return () => {
    activeKeepers -= 1;
    if (isClearPending) clearCookies();
  };
}
