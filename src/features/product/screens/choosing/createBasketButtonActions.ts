import { findProductQuantity } from '@/features/catalogue/state/commerceRecords';
import { getReactConfigStateSelector } from '@/services/configuration/configSelectors';
import type { RootState } from '@/shell/store/reducers';
import { hideGoToBasketText, showGoToBasketData, showGoToBasketText } from '../../state/productDialogs';

/**
 * Creates the action that updates the page's main button after the shopper has chosen another colour or size. If the
 * cart already contains it, the button opens the basket. In some shops the button never changes, so there is no action.
 */
export function createBasketButtonActions(state: RootState, code = '') {
  if (!getReactConfigStateSelector(state).enableGoToBasket) return [];
  const { basketResponse } = showGoToBasketData(state);
  const isInCart = findProductQuantity(basketResponse?.productsQuantity?.entries, code) > 0;
  return [isInCart ? showGoToBasketText({ basketResponse }) : hideGoToBasketText({ basketResponse })];
}
