import { useStore } from 'react-redux';
import { CHECKOUT_BASKET_PAGE_URL } from '@/config/appConstants';
import { addToBasket, setTappedAddButton } from '@/features/basket/state/addToBasket';
import { basketShowShimmer } from '@/features/basket/state/page';
import { getUnbxdUniqueId } from '@/features/catalogue/state/searchRecords';
import { getConfiguration } from '@/services/configuration/configSelectors';
import { navigate } from '@/services/navigation/navigation';
import { reportAnalyticsEvent } from '@/services/reports';
import { logMoengageEvent } from '@/services/reports/marketing';
import { triggerUnbxdEvent } from '@/services/reports/searchTracker';
import { reportAddToCart } from '@/services/reports/shoppingEvents';
import { getUserInfo } from '@/services/session/user';
import type { RootState } from '@/shell/store/reducers';
import { isAddingChosenProduct } from '../../state/chosenProduct';
import { getPricePromotionResponse } from '../../state/offers';
import { isGoToBasketShown, showGiftCardForm } from '../../state/productDialogs';
import { getProductForm, openSizeDialog, productAddToCartTap } from '../../state/productForm';
import { getDisplayedColor, getProductPageResponse } from '../../state/productPage';
import {
  getAnalyticsCategories,
  getColorOrProductCode,
  getProductAnalyticsItem,
  getProductMarketingData,
} from '../productReports';
import { createAddToBasketRequest } from './createAddToBasketRequest';

/** The search service gets the same quantity for each add, even if the shopper adds several pieces. */
const SEARCH_EVENT_QUANTITY = '1';

function reportAddToCartToMarketingAndSearch(state: RootState) {
  const { data: product } = getProductPageResponse(state);
  const { size } = getProductForm(state);
  logMoengageEvent('EVENT_ADD_TO_CART', getProductMarketingData(state));
  void triggerUnbxdEvent({
    action: 'cart',
    customerPK: getUserInfo(state).customerPK,
    data: {
      pid: getUnbxdUniqueId(getColorOrProductCode(product)),
      qty: SEARCH_EVENT_QUANTITY,
      variantId: size.code ?? '',
    },
  });
}

function reportAddToCartToAnalytics(state: RootState) {
  const { data: prices } = getPricePromotionResponse(state);
  const item = {
    ...getProductAnalyticsItem(state, prices),
    ...getAnalyticsCategories(getProductPageResponse(state).data),
  };
  void reportAddToCart(item, prices.price?.value ?? 0);
}

/**
 * Returns the press handler of the page's main button. It adds the product to the cart, but first asks for a missing
 * size or the receiver of a gift card. If the product is already in the cart, it opens the basket.
 */
export function useAddToBasket({ isInDialog = false, onAdd }: { isInDialog?: boolean; onAdd?: () => void }) {
  const { dispatch, getState } = useStore<RootState>();

  const openBasket = () => {
    void reportAnalyticsEvent({ eventAction: 'GoToBasket', pageName: 'PDP' }, 'goToBasketClick');
    dispatch(basketShowShimmer());
    navigate(CHECKOUT_BASKET_PAGE_URL);
  };

  const add = (code: string, isGiftCard?: boolean) => {
    const state = getState();
    const { enableGoToBasket = false } = getConfiguration(state);
    const { data: product } = getProductPageResponse(state);
    const details = {
      enableGoToBasket,
      isGiftCard,
      colorVariantCode: getColorOrProductCode(product),
      currentPrice: getPricePromotionResponse(state).data.price?.value ?? 0,
    };
    dispatch(setTappedAddButton({ objectID: code, from: 'pdp-main' }));
    dispatch(addToBasket(createAddToBasketRequest(state, code, details)));
    onAdd?.();
    reportAddToCartToMarketingAndSearch(state);
  };

  return () => {
    const state = getState();
    // Ignores the second of two quick taps, which arrives before the button shows its spinner.
    if (isAddingChosenProduct(state)) return;
    if (isGoToBasketShown(state)) return openBasket();
    // From now on, the size dialog shows an error if no size is chosen.
    if (isInDialog) dispatch(productAddToCartTap());

    const { data: product } = getProductPageResponse(state);
    const { size, color } = getProductForm(state);
    const displayedColor = getDisplayedColor(state);
    const hasSizes = !!displayedColor?.variants?.length;
    if (hasSizes) {
      if (size.code) add(size.code, product.isGiftCard ?? false);
      else dispatch(openSizeDialog());
      // Analytics needs the name of the size. It is missing if the shopper hasn't chosen a size yet.
      const sizeName = size.size?.trim();
      if (sizeName) reportAddToCartToAnalytics(state);
      return;
    }
    if (product.isGiftCard) {
      dispatch(showGiftCardForm());
      return;
    }
    add(color.code || product.code || '');
    reportAddToCartToAnalytics(state);
  };
}
