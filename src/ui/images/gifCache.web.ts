/** Returns the URL unchanged, because browsers cache images themselves. */
export const getCachedGif = async (url: string) => url;
