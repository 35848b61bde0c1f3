/** Returns the given URL, because browsers have their own cache. */
export const cacheVideo = async (url: string, _signal: AbortSignal) => url;

/** Names under which the web shop uses this code. */
export { cacheVideo as getCachedVideo };
