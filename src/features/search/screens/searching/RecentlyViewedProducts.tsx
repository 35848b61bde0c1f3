import { useIsFocused } from '@react-navigation/native';
import { useEffect, useEffectEvent } from 'react';
import { useDispatch, useSelector } from 'react-redux';
import { ProductRail } from '@/features/catalogue/screens/ProductRail';
import { reportRailClick } from '@/features/catalogue/screens/railReports';
import { useCurrentOrLastRecommendations } from '@/features/catalogue/screens/useCurrentOrLastRecommendations';
import {
  getUnbxdRecommendations,
  toRecentlyViewedProducts,
  unbxdReducer,
} from '@/features/catalogue/state/recommendations';
import { useRefreshAfterAbsence } from '@/services/backgroundRefresh/useRefreshAfterAbsence';
import { querySuggestionTracker } from '@/services/reports';
import { getUnbxdUserId } from '@/services/reports/searchVisitor';
import { getUserInfo } from '@/services/session/user';
import { SearchSection } from './SearchSection';

/** Products that a signed-in shopper has viewed. They are loaded again whenever the shopper returns to the screen. */
export function RecentlyViewedProducts() {
  const dispatch = useDispatch();
  const isFocused = useIsFocused();
  const { customerPK } = useSelector(getUserInfo);
  const response = useCurrentOrLastRecommendations(useSelector(unbxdReducer).data.recentlyViewed);
  const products = toRecentlyViewedProducts(response);
  const loadProducts = useEffectEvent(() => {
    if (!isFocused) return;
    void getUnbxdUserId(customerPK).then((unbxdUserId) =>
      dispatch(getUnbxdRecommendations({ pageType: 'HOME', unbxdUserId })),
    );
  });
  useEffect(() => loadProducts(), [isFocused, customerPK]);
  useRefreshAfterAbsence(() => loadProducts());

  const reportClick = (index: number) => {
    void querySuggestionTracker({ eventLabel: index + 1 }, 'recentlyViewedClicked');
    reportRailClick(products, index, customerPK);
  };

  if (products.length === 0) return null;
  return (
    <SearchSection testID="mobile_search_recently_viewed_products_container" title="Recently Viewed Products">
      <ProductRail type="recentlyViewed" products={products} onOpen={reportClick} />
    </SearchSection>
  );
}
