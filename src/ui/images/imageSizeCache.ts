interface Size {
  width: number;
  height: number;
}

const MAX_SIZES = 500;
const sizes = new Map<string, Size>();

/**
 * Stores the size of an image, so that the image has the right height at once when it is shown again. A full cache
 * ignores new sizes.
 */
export const saveLoadedImageSize = (url: string, size: Size) => {
  if (sizes.size < MAX_SIZES) sizes.set(url, size);
};
export const getLoadedImageSize = (url: string) => sizes.get(url);
export const wasImageLoaded = (url: string) => sizes.has(url);

/** Names under which the web shop uses this code. */
export { getLoadedImageSize as getCache, saveLoadedImageSize as setCache, wasImageLoaded as hasCache };
