import { findProductQuantity } from '@/features/catalogue/state/commerceRecords';
import { getReactConfigStateSelector } from '@/services/configuration/configSelectors';
import type { RootState } from '@/shell/store/reducers';
import { hideGoToBasketText, showGoToBasketData, showGoToBasketText } from '../../state/productDialogs';

/**
 * Returns the action that updates the main button for a newly chosen colour or size: it opens the basket if the cart
 * already contains that code. Returns no action in shops without such a button.
 */
export function getBasketButtonActions(state: RootState, code = '') {
  if (!getReactConfigStateSelector(state).enableGoToBasket) return [];
  const { basketResponse } = showGoToBasketData(state);
  const isThere = findProductQuantity(basketResponse?.productsQuantity?.entries, code) > 0;
  return [isThere ? showGoToBasketText({ basketResponse }) : hideGoToBasketText({ basketResponse })];
}
