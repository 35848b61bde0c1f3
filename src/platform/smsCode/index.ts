/**
 * Stand-in for builds without the SDK, such as those for iPhones: does nothing. With the SDK, `onSmsCode` in `sdk.ts`
 * calls the listener with the sign-in code from a text message. Both return a function that removes the listener.
 */
export const onSmsCode = (_codeLength: number, _listener: (code: string) => void) => () => undefined;
