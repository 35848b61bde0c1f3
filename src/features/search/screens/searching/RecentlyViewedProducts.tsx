import { useIsFocused } from '@react-navigation/native';
import { useEffect } from 'react';
import { useDispatch, useSelector } from 'react-redux';
import { ProductRail } from '@/features/catalogue/screens/ProductRail';
import {
  getUnbxdRecommendations,
  recentlyViewedSearchResponse,
} from '@/features/catalogue/state/recommendations';
import { querySuggestionTracker } from '@/services/reports';
import { triggerUnbxdEvent } from '@/services/reports/searchTracker';
import { getUnbxdUserId } from '@/services/reports/searchVisitor';
import { getUserInfo } from '@/services/session/user';
import { SearchSection } from './SearchSection';

export function RecentlyViewedProducts() {
  const dispatch = useDispatch();
  const isFocused = useIsFocused();
  const { customerPK } = useSelector(getUserInfo);
  const products = useSelector(recentlyViewedSearchResponse);
  useEffect(() => {
    if (!isFocused) return;
    void getUnbxdUserId(customerPK).then((unbxdUserId) =>
      dispatch(getUnbxdRecommendations({ pageType: 'HOME', unbxdUserId })),
    );
  }, [isFocused, customerPK, dispatch]);

  const reportClick = (index: number) => {
    const { unbxdId: pid, pageType = '', widgetId = '' } = products[index] ?? {};
    void querySuggestionTracker({ eventLabel: index + 1 }, 'recentlyViewedClicked');
    void triggerUnbxdEvent({
      action: 'click',
      customerPK,
      data: {
        pid,
        pr: index + 1,
        experience_pagetype: pageType.toUpperCase(),
        experience_widget: widgetId.toUpperCase(),
      },
    });
  };

  if (products.length === 0) return null;
  return (
    <SearchSection testID="mobile_search_recently_viewed_products_container" title="Recently Viewed Products">
      <ProductRail type="recentlyViewed" products={products} onOpen={reportClick} />
    </SearchSection>
  );
}
