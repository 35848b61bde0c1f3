/**
 * Calls the listener with the sign-in code from a text message. Returns a function that removes the listener. Only
 * Android supports this. On other platforms, this function replaces the one in `sdk.ts` and does nothing.
 */
export const onSmsCode = (_codeLength: number, _listener: (code: string) => void) => () => undefined;
