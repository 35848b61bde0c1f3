/** Values that earlier pages leave for the product page. They are kept until the app closes. */

let prodPosition: number | undefined;

/** Returns the position, from 1, of the product that the shopper last opened from a listing. */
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
