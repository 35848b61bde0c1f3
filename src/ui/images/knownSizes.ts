interface Size {
  width: number;
  height: number;
}

const MOST_SIZES = 500;
const sizes = new Map<string, Size>();

/** Sizes of pictures by address, so that one seen before has its place at once. A full cache takes no more. */
export const setCache = (address: string, size: Size) => {
  if (sizes.size < MOST_SIZES) sizes.set(address, size);
};
export const getCache = (address: string) => sizes.get(address);
export const hasCache = (address: string) => sizes.has(address);
