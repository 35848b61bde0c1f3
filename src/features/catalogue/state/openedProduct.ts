/** Values that earlier pages leave for the product page. They are kept until the app closes. */

let openedProductPosition: number | undefined;

/** Returns the position in the listing of the product that the shopper opened last. The first position is 1. */
export const getOpenedProductPosition = () => openedProductPosition;
export const setOpenedProductPosition = (position: number) => {
  openedProductPosition = position;
};

let isTipUnseen = true;

/** Returns whether the product page may still show the tip about the list of departments. */
export const isDepartmentTipUnseen = () => isTipUnseen;
export const setDepartmentTipUnseen = (isUnseen: boolean) => {
  isTipUnseen = isUnseen;
};

/** Names under which the web shop uses this code. */
export {
  getOpenedProductPosition as getProdPosition,
  isDepartmentTipUnseen as getShowPDPDeptToolTip,
  setDepartmentTipUnseen as setShowPDPDeptToolTip,
  setOpenedProductPosition as setProdPosition,
};
