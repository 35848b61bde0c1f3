/**
 * Translates URLs for the sandbox. Everywhere else, the app uses the real URLs of outside hosts. Call `toReachableUrl`
 * just before you load a URL, and `toProductionUrl` for each URL that the platform reports. `RemoteImage` and
 * `AutoSizeImage` do this themselves.
 */
import { settings } from 'build:settings';
import { Platform } from 'react-native';

const SCHEME = 'https://';

// In the browser, the sandbox also serves the app, so it has the same origin whatever its port.
const sandboxOrigin =
  settings.sandbox && (Platform.OS === 'web' ? globalThis.location.origin : settings.sandbox);

/** Returns the URL to load. In a sandbox build, `https://host/path` becomes `http://localhost:8080/host/path`. */
export const toReachableUrl = (address: string) =>
  sandboxOrigin && address.startsWith(SCHEME) ? `${sandboxOrigin}/${address.slice(SCHEME.length)}` : address;

/** Returns the real URL for one that was loaded from the sandbox. */
export const toProductionUrl = (address: string) =>
  sandboxOrigin && address.startsWith(`${sandboxOrigin}/`)
    ? SCHEME + address.slice(sandboxOrigin.length + 1)
    : address;

/** Base URL of the sandbox. Undefined in builds that use the real hosts. */
export const sandboxUrl = sandboxOrigin;
