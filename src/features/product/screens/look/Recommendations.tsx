/** Products that the search service recommends, in several rows at the bottom of the product page. */
import { useEffect, useState } from 'react';
import { Text, View } from 'react-native';
import { useSelector } from 'react-redux';
import { ProductRail } from '@/features/catalogue/screens/ProductRail';
import { reportRailClick } from '@/features/catalogue/screens/railReports';
import {
  customersAlsoViewedResponse,
  getRecentlyViewedFallback,
  getRecentlyViewedProducts,
  getRecommendationsResponse,
  type RecommendationItem,
  recommendationsInit,
  requestRecommendations,
  youMayAlsoLikeResponse,
} from '@/features/catalogue/state/recommendations';
import { getUnbxdUniqueId } from '@/features/catalogue/state/searchRecords';
import { getUnbxdUserId } from '@/services/reports/searchVisitor';
import { useIsSignedIn } from '@/services/session/useIsSignedIn';
import { getUserInfo } from '@/services/session/user';
import { useRequest } from '@/services/useRequest';
import { createStyles } from '@/ui/theme';
import { Skeleton } from '@/ui/views/Skeleton';
import { productLabels } from '../../state/productLabels';
import { getProductPageResponse } from '../../state/productPage';
import { getColorOrProductCode } from '../productReports';

const recommendations = {
  init: recommendationsInit,
  start: requestRecommendations,
  read: getRecommendationsResponse,
};

/** Loads the recommendations for the displayed product. */
function useLoadProductRecommendations() {
  const product = useSelector(getProductPageResponse).data;
  const { customerPK } = useSelector(getUserInfo);
  const [unbxdUserId, setUnbxdUserId] = useState('');
  useEffect(() => {
    void getUnbxdUserId(customerPK).then(setUnbxdUserId);
  }, [customerPK]);
  const productIdQuery = `id=${encodeURIComponent(getUnbxdUniqueId(getColorOrProductCode(product)))}`;
  const { data, fetching, error } = useRequest(
    recommendations,
    unbxdUserId ? { pageType: 'PRODUCT' as const, productIdQuery, unbxdUserId } : undefined,
  );
  // `fetching` also becomes false when a response for another page arrives, which lacks these recommendations.
  const isDataMissing = !data.pdpRecommendations && !error;
  return { isLoading: fetching || isDataMissing };
}

interface RailProps {
  id: string;
  title: string;
  type: string;
  products: readonly RecommendationItem[];
  /** Name of the row in analytics. */
  eventAction?: string;
}

function RecommendationRail({ id, title, type, products, eventAction }: RailProps) {
  const { customerPK } = useSelector(getUserInfo);
  if (products.length === 0) return null;
  return (
    <View testID={`${id}_main_container`} style={styles.rail}>
      <View testID={`${id}_divider`} style={styles.divider} />
      <Text testID={`${id}_title`} style={styles.title} accessibilityRole="header">
        {title}
      </Text>
      <View testID={`${id}_items_container`}>
        <ProductRail
          type={type}
          products={products}
          onOpen={(index) => reportRailClick(products, index, customerPK, eventAction)}
        />
      </View>
    </View>
  );
}

export function Recommendations() {
  const { isLoading } = useLoadProductRecommendations();
  const isSignedIn = useIsSignedIn();
  const similarProducts = useSelector(youMayAlsoLikeResponse);
  const alsoViewed = useSelector(customersAlsoViewedResponse);
  const recentlyViewed = useSelector(getRecentlyViewedProducts);
  /** Recently viewed products from the same response as the two rows above them. */
  const recentlyViewedFallback = useSelector(getRecentlyViewedFallback);
  if (isLoading) {
    return (
      <View style={styles.loading} aria-busy accessibilityLabel="Loading">
        <Skeleton width="50%" height={200} />
        <Skeleton width="50%" height={200} />
      </View>
    );
  }
  return (
    <View testID="pdp_recommendation_rails_main_container">
      <View testID="pdp_recommendation_rails_YMAL_CAV_container">
        <RecommendationRail
          id="you_may_also_like_rails"
          title={productLabels.youMayAlsoLike}
          type="youMayAlsoLike"
          eventAction="You May Also Like"
          products={similarProducts}
        />
        <RecommendationRail
          id="customer_also_viewed_rails"
          title={productLabels.customersAlsoViewed}
          type="customersAlsoViewed"
          eventAction="Customers Also Viewed"
          products={alsoViewed}
        />
      </View>
      {isSignedIn && (
        <RecommendationRail
          id="recently_viewed_products"
          title={productLabels.recentlyViewed}
          type="recentlyViewed"
          products={recentlyViewed.length ? recentlyViewed : recentlyViewedFallback}
        />
      )}
    </View>
  );
}

const styles = createStyles(({ palette, texts }) => ({
  loading: { flexDirection: 'row', gap: 8, padding: 8, overflow: 'hidden' },
  rail: { paddingBottom: 16 },
  divider: { height: 1, backgroundColor: palette.divider },
  title: { ...texts.title, paddingHorizontal: 16, paddingTop: 24, paddingBottom: 8 },
}));
