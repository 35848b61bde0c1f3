/** Returns the URL unchanged, because browsers cache images themselves. */
export const getCachedGif = async (address: string) => address;
