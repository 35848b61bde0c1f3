/**
 * Writes to the console. Other people can read it on a phone or in a browser, so only this file may use it. Log every
 * error that you catch with `logForDeveloper` or `logFailure`.
 */
import { settings } from 'build:settings';

/** Logs whole errors. Only exists in development builds that use the sandbox, because all data there is made up. */
const logFullError = __DEV__ && settings.sandbox ? console.error : undefined;

const loggedErrors = new Set<unknown>();

/** Logs a whole error in development builds, but only once. */
function logFullErrorOnce(error: unknown, ...description: string[]) {
  if (!logFullError || !error || loggedErrors.has(error)) return;
  loggedErrors.add(error);
  logFullError(...description, error);
}

/**
 * Shows developers an error that the app can handle, because a mistake in the code may have caused it. Real builds log
 * nothing.
 */
export const logForDeveloper = (error: unknown) => logFullErrorOnce(error);

/**
 * Logs that something failed, also in real builds. These only log the type of the error, because its message may
 * contain a token, an address or a card number.
 */
export function logFailure(description: string, error?: unknown) {
  // Development builds log the whole error, so don't log its type, too. Only tests that have replaced `console.error` get
  // both, so that they can check what a real build logs.
  const showsFullError = error && logFullError === console.error;
  const errorType = error instanceof Error ? error.name : 'failed';
  if (!showsFullError) console.error(description, errorType);
  logFullErrorOnce(error, description);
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
