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
export const setCache = (url: string, size: Size) => {
  if (sizes.size < MAX_SIZES) sizes.set(url, size);
};
export const getCache = (url: string) => sizes.get(url);
export const hasCache = (url: string) => sizes.has(url);
