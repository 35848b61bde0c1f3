/** Android keeps the cookies of requests and of all web views in one place, so the web shop knows the shopper by them. */
import { type TurboModule, TurboModuleRegistry } from 'react-native';
import { createSdkCaller } from '../createSdkCaller';

interface Networking extends TurboModule {
  clearCookies(onDone: (hadAny: boolean) => void): void;
}

const ask = createSdkCaller('Cookies', () => TurboModuleRegistry.getEnforcing<Networking>('Networking'));

let keepers = 0;
let isDue = false;

/** Forgets them all, or will once nobody needs them any more. */
export function clearCookies() {
  isDue = keepers > 0;
  if (!isDue) void ask((networking) => networking.clearCookies(() => undefined));
}

/** A bank would not know its customer again. Returns what lets them go. */
export function keepCookies() {
  keepers += 1;
  return () => {
    keepers -= 1;
    if (isDue) clearCookies();
  };
}
