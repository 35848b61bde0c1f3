/** A browser has a log of its own. */
export const FloatingLoggerButton = () => null;
