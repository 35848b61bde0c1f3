/** Returns the given URL, because browsers have their own cache. */
export const getCachedVideo = async (url: string, _signal: AbortSignal) => url;
