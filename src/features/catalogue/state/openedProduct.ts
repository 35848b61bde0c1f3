/** What a product page needs to know of the way to it. It lasts until the app ends. */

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
