import { findProductQuantity } from '@/features/catalogue/state/commerceRecords';
import { getConfiguration } from '@/services/configuration/configSelectors';
import type { RootState } from '@/shell/store/reducers';
import { getGoToBasketData, hideGoToBasketText, showGoToBasketText } from '../../state/productDialogs';

/**
 * Creates the action that changes the label of the page's main button after the shopper has chosen another colour or
 * size: "Go to basket" if the cart already contains it, otherwise "Add to basket". Returns an empty list in shops where
 * the label never changes.
 */
export function createBasketButtonLabelActions(state: RootState, code = '') {
  if (!getConfiguration(state).enableGoToBasket) return [];
  const { basketResponse } = getGoToBasketData(state);
  const isInCart = findProductQuantity(basketResponse?.productsQuantity?.entries, code) > 0;
  return [isInCart ? showGoToBasketText({ basketResponse }) : hideGoToBasketText({ basketResponse })];
}
