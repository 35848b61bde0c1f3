/** Contents of the product page. All shops show the sections in the same order. */
import { useIsFocused } from '@react-navigation/native';
import { type RefObject, useDeferredValue, useEffect, useEffectEvent } from 'react';
import { Text, View } from 'react-native';
import { useDispatch, useSelector, useStore } from 'react-redux';
import { BUILD_CONCEPT } from '@/config/build';
import { ProductMembershipBanner } from '@/features/loyalty/screens/MembershipBanner';
import { getConfiguration } from '@/services/configuration/configSelectors';
import { logFacebookEvent } from '@/services/reports/facebook';
import { logMoengageEvent } from '@/services/reports/marketing';
import type { RootState } from '@/shell/store/reducers';
import { createStyles } from '@/ui/theme';
import { VisibilitySensor } from '@/ui/views/VisibilitySensor';
import { getPricePromotionResponse } from '../../state/offers';
import { hideGoToBasketText } from '../../state/productDialogs';
import { getProductPageResponse } from '../../state/productPage';
import { DimensionsRow, FeaturesRow, OverviewRow, SellerName, StyleNoteRow } from '../about/InfoRows';
import { ProductDetailsDialog } from '../about/ProductDetailsDialog';
import { GiftCardDrawer } from '../buying/GiftCardDrawer';
import { ProductOptions } from '../choosing/ProductOptions';
import { SizeChartLink } from '../choosing/SizeChartLink';
import { NearbyStoresCard } from '../delivery/NearbyStoresCard';
import { NesterraShipping } from '../delivery/NesterraShipping';
import { Shipping } from '../delivery/Shipping';
import { Images } from '../gallery/Images';
import { Title } from '../gallery/Title';
import { CompleteTheLook } from '../look/CompleteTheLook';
import { Recommendations } from '../look/Recommendations';
import { BankOfferSection } from '../offers/BankOfferSection';
import { BestPriceBadge } from '../offers/BestPriceBadge';
import { OffersAndDiscounts } from '../offers/OffersAndDiscounts';
import { getColorOrProductCode, getProductMarketingData } from '../productReports';
import { formatReviewCount, Reviews } from '../reviews/Reviews';
import { StarRating } from '../reviews/StarRating';

const isNesterra = BUILD_CONCEPT === 'nesterra';

interface Props {
  /** Code from the page's route. It stays the same when the shopper chooses another colour or size. */
  pid: string;
  /** Gets the view with the recommendations. The page scrolls to it when the product was added to the cart. */
  recommendationRef: RefObject<View | null>;
  /** Whether the recommendations are loaded and shown. */
  recsVisible: boolean;
  setRecsVisible: (visible: boolean) => void;
  /** Whether the sheet with the products of the look is open. */
  isLookOpen: boolean;
  setLookOpen: (isOpen: boolean) => void;
}

/** Reports a product view to marketing each time the product page is shown. */
function useReportProductView() {
  const { getState } = useStore<RootState>();
  const report = useEffectEvent(() => {
    const state = getState();
    const { price } = getPricePromotionResponse(state).data;
    void logFacebookEvent('ViewedContentPDP', {
      colorVariantCode: getColorOrProductCode(getProductPageResponse(state).data),
      currencyType: price?.currencyIso ?? 'INR',
      currentPrice: price?.value ?? 0,
    });
    logMoengageEvent('EVENT_CONTENT_VIEW', getProductMarketingData(state));
  });
  useEffect(() => report(), []);
}

/** At the beginning of each visit, the main button adds the product, even if it is already in the cart. */
function useResetMainButton() {
  const dispatch = useDispatch();
  const isFocused = useIsFocused();
  const { enableGoToBasket = false } = useSelector(getConfiguration);
  useEffect(() => {
    if (isFocused && enableGoToBasket) dispatch(hideGoToBasketText({}));
  }, [isFocused, enableGoToBasket, dispatch]);
}

/** Returns false for the first render, so that the top of the page appears sooner. Then returns true. */
const useIsFirstRenderDone = () => useDeferredValue(true, false);

export function ProductBody({
  pid,
  recommendationRef,
  recsVisible,
  setRecsVisible,
  isLookOpen,
  setLookOpen,
}: Props) {
  const { code, numberOfReviews, averageRating } = useSelector(getProductPageResponse).data;
  const { bestPrice } = useSelector(getPricePromotionResponse).data;
  const { showNewOffersAndDiscounts } = useSelector(getConfiguration);
  const isLowerPartVisible = useIsFirstRenderDone();
  useReportProductView();
  useResetMainButton();

  return (
    <View testID="pdp_root_container" style={styles.body}>
      <View testID="pdp_main_container">
        <View testID="pdp_images_container">
          <Images onAdd={() => setRecsVisible(true)} />
        </View>
        <Title />
        {bestPrice && (
          <View style={styles.bestPrice}>
            <BestPriceBadge />
          </View>
        )}
        {isNesterra && !!numberOfReviews && (
          <View style={styles.rating}>
            <StarRating rating={averageRating} size={16} />
            <Text testID="pdp_review_count_text" style={styles.text}>
              {formatReviewCount(numberOfReviews)}
            </Text>
          </View>
        )}
        <View testID="pdp_details_container">
          <ProductOptions onAdd={() => setRecsVisible(true)} />
        </View>
        <ProductMembershipBanner />
        {isLowerPartVisible && (
          <View testID="pdp_details_other_info_section">
            {showNewOffersAndDiscounts ? <OffersAndDiscounts /> : <BankOfferSection />}
            {isNesterra ? (
              <NearbyStoresCard />
            ) : (
              <View testID="pdp_details_other_info_shipping_section">
                <Shipping pid={pid} />
              </View>
            )}
            <SellerName />
            {isNesterra && (
              <View testID="nq-mobile-pdp-shipping">
                <NesterraShipping pid={pid} />
              </View>
            )}
            <OverviewRow />
            <StyleNoteRow />
            <SizeChartLink />
            <Reviews />
            <FeaturesRow />
            <DimensionsRow />
            <ProductDetailsDialog />
          </View>
        )}
      </View>
      {isLowerPartVisible && code && (
        <View testID="product_page_recommendations_and_stl_container">
          <CompleteTheLook isOpen={isLookOpen} setOpen={setLookOpen} />
          <View ref={recommendationRef} collapsable={false} testID="product_page_recommendations_container">
            {/* The sensor only watches while the recommendations are hidden. Each visit hides them again. */}
            <VisibilitySensor threshold={300} triggerOnce onChange={recsVisible ? undefined : setRecsVisible}>
              {recsVisible ? <Recommendations /> : <View style={styles.unseen} />}
            </VisibilitySensor>
          </View>
        </View>
      )}
      <GiftCardDrawer />
    </View>
  );
}

const styles = createStyles(({ texts }) => ({
  body: { paddingBottom: 24 },
  /** On phones, the sensor can't detect a view without a height. */
  unseen: { height: 200 },
  bestPrice: { paddingHorizontal: 16, paddingTop: 2, paddingBottom: 2, marginBottom: 8 },
  rating: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: 8,
    paddingTop: 2,
    paddingHorizontal: 16,
    marginBottom: 10,
  },
  text: texts.body,
}));
