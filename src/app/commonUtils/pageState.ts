/** What screens tell each other outside the store. It lasts until the app ends. */

let prodPosition: number | undefined;

/** The place in a listing, from 1, of the product that was opened from it last. */
export const getProdPosition = () => prodPosition;
export const setProdPosition = (position: number) => {
  prodPosition = position;
};

let showToolTip = true;

/** Whether the product page may still show its department tool-tip. */
export const getShowPDPDeptToolTip = () => showToolTip;
export const setShowPDPDeptToolTip = (show: boolean) => {
  showToolTip = show;
};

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

export const wait = (milliseconds: number) =>
  new Promise<void>((resolve) => setTimeout(resolve, milliseconds));
