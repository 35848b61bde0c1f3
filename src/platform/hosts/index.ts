/**
 * A sandbox build reaches every outside host through one local server. Addresses stay the real ones everywhere
 * else: they are translated at the last step before loading, and back as soon as something reports one.
 */
import { settings } from 'build:settings';
import { Platform } from 'react-native';

const SCHEME = 'https://';

// In the browser the sandbox serves the app itself, on whatever port it was started.
const sandboxOrigin =
  settings.sandbox && (Platform.OS === 'web' ? globalThis.location.origin : settings.sandbox);

/** The address to load: `https://host/path` becomes `{sandbox}/host/path` in a sandbox build. */
export const toReachableUrl = (address: string) =>
  sandboxOrigin && address.startsWith(SCHEME) ? `${sandboxOrigin}/${address.slice(SCHEME.length)}` : address;

/** The real address of one that was loaded. */
export const toProductionUrl = (address: string) =>
  sandboxOrigin && address.startsWith(`${sandboxOrigin}/`)
    ? SCHEME + address.slice(sandboxOrigin.length + 1)
    : address;

/** What the sandbox's own addresses begin with; undefined in builds that have none. */
export const sandboxUrl = sandboxOrigin;
