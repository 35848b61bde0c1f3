interface Size {
  width: number;
  height: number;
}

const MAX_SIZES = 500;
const sizes = new Map<string, Size>();

/**
 * Remembers the size of an image by its URL, so that it gets the right height at once. A full cache ignores new sizes.
 */
export const setCache = (address: string, size: Size) => {
  if (sizes.size < MAX_SIZES) sizes.set(address, size);
};
export const getCache = (address: string) => sizes.get(address);
export const hasCache = (address: string) => sizes.has(address);
