import { findProductQuantity } from '@/features/catalogue/state/commerceRecords';
import { getReactConfigStateSelector } from '@/services/configuration/configSelectors';
import type { RootState } from '@/shell/store/reducers';
import { hideGoToBasketText, showGoToBasketData, showGoToBasketText } from '../../state/productDialogs';

/** Whether the button leads to the basket, which may hold the newly chosen colour or size already. */
export function goToBasketStateFor(state: RootState, code = '') {
  if (!getReactConfigStateSelector(state).enableGoToBasket) return [];
  const { basketResponse } = showGoToBasketData(state);
  const isThere = findProductQuantity(basketResponse?.productsQuantity?.entries, code) > 0;
  return [isThere ? showGoToBasketText({ basketResponse }) : hideGoToBasketText({ basketResponse })];
}
