/** Values that earlier pages leave for the product page. They are kept until the app closes. */

let prodPosition: number | undefined;

/** Returns the position in the listing of the product that the shopper opened last. The first position is 1. */
export const getProdPosition = () => prodPosition;
export const setProdPosition = (position: number) => {
  prodPosition = position;
};

let showToolTip = true;

/** Returns whether the product page may still show the tip about the list of departments. */
export const getShowPDPDeptToolTip = () => showToolTip;
export const setShowPDPDeptToolTip = (show: boolean) => {
  showToolTip = show;
};
