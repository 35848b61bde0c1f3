/** The browser keeps copies by itself. */
export const getCachedGif = async (address: string) => address;
