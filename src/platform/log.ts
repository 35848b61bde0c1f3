/**
 * Writes to the console. Other people can read it on a phone or in a browser, so only this file may use it. Log every
 * error that you catch with `logForDeveloper` or `logFailure`.
 */
import { settings } from 'build:settings';

/** Logs whole errors. Only exists in development builds that use the sandbox, because all data there is made up. */
const logFullError = __DEV__ && settings.sandbox ? console.error : undefined;

const loggedErrors = new Set<unknown>();

/**
 * Shows developers an error that the app can handle, because a mistake in the code may have caused it. Each error is
 * shown once. Real builds log nothing.
 */
export function logForDeveloper(error: unknown, ...description: string[]) {
  if (!logFullError || !error || loggedErrors.has(error)) return;
  loggedErrors.add(error);
  logFullError(...description, error);
}

/**
 * Logs that something failed, also in real builds. These only log the type of the error, because its message may
 * contain a token, an address or a card number.
 */
export function logFailure(description: string, error?: unknown) {
  // In development, `logForDeveloper` logs the whole error, so don't log it twice. Only tests that have replaced
  // `console.error` get both, so that they can check what a real build logs.
  const isLoggedInFull = error && logFullError === console.error;
  if (!isLoggedInFull) console.error(description, error instanceof Error ? error.name : 'failed');
  logForDeveloper(error, description);
}

/** Warns developers about a mistake that throws no error. */
export function warnDeveloper(text: string) {
  if (logFullError) console.warn(text);
}

/** Warns developers if a request has no response after five seconds. Call the returned function when there is one. */
export function startNoResponseWarning(actionType?: string) {
  if (!logFullError || !actionType) return;
  const timer = setTimeout(() => warnDeveloper(`No response to ${actionType} yet`), 5000);
  return () => clearTimeout(timer);
}

/** Logs what the app does, also in real builds. Never pass anything that a shopper typed or a server sent. */
export const logInfo = (description: string, ...details: unknown[]) => console.log(description, ...details);
