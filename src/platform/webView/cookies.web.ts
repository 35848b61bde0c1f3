/** A browser lets no script see the web shop's cookies. */
export const clearCookies = () => undefined;
export const keepCookies = () => () => undefined;
