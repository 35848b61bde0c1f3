/** The browser keeps what it has played by itself. */
export const getCachedVideo = async (address: string, _leaving: AbortSignal) => address;
