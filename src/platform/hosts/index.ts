/**
 * Converts real URLs to URLs of the sandbox, and back. The rest of the app only uses real URLs. Convert a URL just before
 * you load it, and convert each URL that the platform reports back to the real one. `RemoteImage` and `AutoSizeImage` do
 * this themselves.
 */
import { settings } from 'build:settings';
import { Platform } from 'react-native';

const SCHEME = 'https://';

// In a browser, the sandbox also serves the app, so both have the same origin.
const sandboxOrigin =
  settings.sandbox && (Platform.OS === 'web' ? globalThis.location.origin : settings.sandbox);

/** Returns the URL to load. In a sandbox build, `https://host/path` becomes `http://localhost:8080/host/path`. */
export const toSandboxUrlIfNeeded = (url: string) =>
  sandboxOrigin && url.startsWith(SCHEME) ? `${sandboxOrigin}/${url.slice(SCHEME.length)}` : url;

/** Returns the real URL for one that was loaded from the sandbox. */
export const toProductionUrl = (url: string) =>
  sandboxOrigin && url.startsWith(`${sandboxOrigin}/`) ? SCHEME + url.slice(sandboxOrigin.length + 1) : url;

/** Base URL of the sandbox. Undefined in builds that use the real hosts. */
export const sandboxUrl = sandboxOrigin;
