/** Selectors for the displayed product in the colour and size that the shopper has chosen. */
import { getAddToBasketState, getCodesOfProductsBeingAdded } from '@/features/basket/state/addToBasket';
import { getErrorType } from '@/services/http';
import type { RootState } from '@/shell/store/reducers';
import { getProductForm } from './productForm';
import { getDisplayedColor, getProductPageResponse } from './productPage';

/**
 * Returns the type of the backend's error if the chosen product couldn't be added to the cart. Returns an empty text if
 * there was no error, or if the error has no type.
 */
export function getChosenProductErrorType(state: RootState) {
  const { error } = getAddToBasketState(state);
  const isForChosenProduct = error && error.from === 'pdp-main' && error.code === getChosenProductCode(state);
  return isForChosenProduct ? getErrorType(error) : '';
}

/** Returns how many pieces of the chosen product are available. */
export function getAvailableStock(state: RootState) {
  // The error shows that the stock in the product data is outdated.
  if (getChosenProductErrorType(state) === 'InsufficientStockError') return 0;
  const { size: chosenSize } = getProductForm(state);
  const { stock: productStock } = getProductPageResponse(state).data;
  const displayedColor = getDisplayedColor(state);
  // The product may have been loaded again since the shopper chose the size, so its stock is more recent.
  const reloadedSize = displayedColor?.variants?.find(({ code }) => code === chosenSize.code);
  const stockOfSize = (reloadedSize ?? chosenSize).stock?.stockLevel;
  const stockOfColor = displayedColor?.stock?.stockLevel;
  // If no size is chosen, uses the stock of the product or its colour.
  return stockOfSize ?? productStock?.stockLevel ?? stockOfColor ?? 0;
}

/** Returns the code of the chosen size. Without a size, returns the code of the chosen colour or of the product. */
export function getChosenProductCode(state: RootState) {
  const { size, color } = getProductForm(state);
  return size.code || color.code || getProductPageResponse(state).data.code || '';
}

/** Checks whether a request that adds the chosen product to the cart is still running. */
export const isAddingChosenProduct = (state: RootState) =>
  getCodesOfProductsBeingAdded(state).includes(getChosenProductCode(state));
