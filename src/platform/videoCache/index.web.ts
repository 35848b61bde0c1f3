/** Returns the given URL, because browsers have their own cache. */
export const getCachedVideo = async (address: string, _signal: AbortSignal) => address;
