/**
 * Calls the listener with the sign-in code from a text message. Only Android supports this, so this version for other
 * platforms does nothing. Returns a function that removes the listener.
 */
export const onSmsCode = (_length: number, _listener: (code: string) => void) => () => undefined;
