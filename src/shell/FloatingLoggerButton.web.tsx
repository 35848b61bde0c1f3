/** A browser has its own developer tools for network requests. */
export const FloatingLoggerButton = () => null;
