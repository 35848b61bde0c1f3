import { findProductQuantity } from '@/features/catalogue/state/commerceRecords';
import { getReactConfigStateSelector } from '@/services/configuration/configSelectors';
import type { RootState } from '@/shell/store/reducers';
import { hideGoToBasketText, showGoToBasketData, showGoToBasketText } from '../../state/productDialogs';

/**
 * Returns the action that updates the main button of the product page after the shopper has chosen another colour or
 * size. If the cart already contains it, the button opens the basket. In some shops, the button never does so, and the
 * list of actions is empty.
 */
export function getBasketButtonActions(state: RootState, code = '') {
  if (!getReactConfigStateSelector(state).enableGoToBasket) return [];
  const { basketResponse } = showGoToBasketData(state);
  const isInCart = findProductQuantity(basketResponse?.productsQuantity?.entries, code) > 0;
  return [isInCart ? showGoToBasketText({ basketResponse }) : hideGoToBasketText({ basketResponse })];
}
