/** These functions do nothing, because scripts can't clear the web shop's cookies in a browser. */
export const clearCookiesWhenUnused = () => undefined;
export const delayCookieClearing = () => () => undefined;
