/** Returns the URL unchanged, because browsers cache images themselves. */
export const cacheGif = async (url: string) => url;

/** Names under which the web shop uses this code. */
export { cacheGif as getCachedGif };
