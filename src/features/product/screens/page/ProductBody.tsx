/** Everything that a product page says of its product, in the order that holds in every shop. */
import { useIsFocused } from '@react-navigation/native';
import { type RefObject, useDeferredValue, useEffect, useEffectEvent } from 'react';
import { Text, View } from 'react-native';
import { useDispatch, useSelector, useStore } from 'react-redux';
import { BUILD_CONCEPT } from '@/config/build';
import { ProductMembershipBanner } from '@/features/loyalty/screens/MembershipBanner';
import { getReactConfigStateSelector } from '@/services/configuration/configSelectors';
import { logFacebookEvent } from '@/services/reports/facebook';
import { logMoengageEvent } from '@/services/reports/marketing';
import type { RootState } from '@/shell/store/reducers';
import { createStyles } from '@/ui/theme';
import { VisibilitySensor } from '@/ui/views/VisibilitySensor';
import { getPricePromotion } from '../../state/offers';
import { hideGoToBasketText } from '../../state/productDialogs';
import { productPageResponse } from '../../state/productPage';
import {
  DSVInfo,
  NqDimensionDialog,
  NqFeaturesDialog,
  OverviewDialog,
  StyleNoteDialog,
} from '../about/InfoRows';
import { ProductDetail } from '../about/ProductDetail';
import { GiftCardDrawer } from '../buying/GiftCardDrawer';
import { Details } from '../choosing/Details';
import { SizeFittingDialog } from '../choosing/SizeFittingDialog';
import { NearByStoreContainer } from '../delivery/NearByStores';
import { NqShipping } from '../delivery/NqShipping';
import { Shipping } from '../delivery/Shipping';
import { Images } from '../gallery/Images';
import { Title } from '../gallery/Title';
import { CompleteTheLook } from '../look/CompleteTheLook';
import { Recommendations } from '../look/Recommendations';
import { BankOfferSection } from '../offers/BankOfferSection';
import { BestPriceComponent } from '../offers/BestPriceComponent';
import { OfferAndDiscountsContainer } from '../offers/OfferAndDiscounts';
import { productAttributes, shownCode } from '../productReports';
import { Reviews, reviewCount } from '../reviews/Reviews';
import { StarRating } from '../reviews/StarRating';

const isNesterra = BUILD_CONCEPT === 'nesterra';

interface Props {
  /** Of the page: another colour or size doesn't change it. */
  pid: string;
  /** Where the page scrolls to once something has been added. */
  recommendationRef: RefObject<View | null>;
  recsVisible: boolean;
  setRecsVisible: (visible: boolean) => void;
  showStlModal: boolean;
  setShowStlModal: (show: boolean) => void;
}

/** Each showing of a product counts as a look at it. */
function useViewReports() {
  const { getState } = useStore<RootState>();
  const report = useEffectEvent(() => {
    const state = getState();
    const { price } = getPricePromotion(state).data;
    void logFacebookEvent('ViewedContentPDP', {
      colorVariantCode: shownCode(productPageResponse(state).data),
      currencyType: price?.currencyIso ?? 'INR',
      currentPrice: price?.value ?? 0,
    });
    logMoengageEvent('EVENT_CONTENT_VIEW', productAttributes(state));
  });
  useEffect(() => report(), []);
}

export function ProductBody({
  pid,
  recommendationRef,
  recsVisible,
  setRecsVisible,
  showStlModal,
  setShowStlModal,
}: Props) {
  const dispatch = useDispatch();
  const isFocused = useIsFocused();
  const { code, numberOfReviews, averageRating } = useSelector(productPageResponse).data;
  const { bestPrice } = useSelector(getPricePromotion).data;
  const { enableGoToBasket = false, showNewOffersAndDiscounts } = useSelector(getReactConfigStateSelector);
  // What lies below the first screen is drawn once that one stands.
  const isRestDue = useDeferredValue(true, false);
  useViewReports();
  useEffect(() => {
    if (isFocused && enableGoToBasket) dispatch(hideGoToBasketText({}));
  }, [isFocused, enableGoToBasket, dispatch]);

  return (
    <View testID="pdp_root_container" style={styles.body}>
      <View testID="pdp_main_container">
        <View testID="pdp_images_container">
          <Images onAdd={() => setRecsVisible(true)} />
        </View>
        <Title />
        {bestPrice && (
          <View style={styles.bestPrice}>
            <BestPriceComponent />
          </View>
        )}
        {isNesterra && !!numberOfReviews && (
          <View style={styles.rating}>
            <StarRating rating={averageRating} size={16} />
            <Text testID="pdp_review_count_text" style={styles.text}>
              {reviewCount(numberOfReviews)}
            </Text>
          </View>
        )}
        <View testID="pdp_details_container">
          <Details onAdd={() => setRecsVisible(true)} />
        </View>
        <ProductMembershipBanner />
        {isRestDue && (
          <View testID="pdp_details_other_info_section">
            {showNewOffersAndDiscounts ? <OfferAndDiscountsContainer /> : <BankOfferSection />}
            {isNesterra ? (
              <NearByStoreContainer />
            ) : (
              <View testID="pdp_details_other_info_shipping_section">
                <Shipping pid={pid} />
              </View>
            )}
            <DSVInfo />
            {isNesterra && (
              <View testID="nq-mobile-pdp-shipping">
                <NqShipping pid={pid} />
              </View>
            )}
            <OverviewDialog />
            <StyleNoteDialog />
            <SizeFittingDialog />
            <Reviews />
            <NqFeaturesDialog />
            <NqDimensionDialog />
            <ProductDetail />
          </View>
        )}
      </View>
      {isRestDue && code && (
        <View testID="product_page_recommendations_and_stl_container">
          <CompleteTheLook showStlModal={showStlModal} setShowStlModal={setShowStlModal} />
          <View ref={recommendationRef} collapsable={false} testID="product_page_recommendations_container">
            {/* Watches anew at each return to the page, which forgets that they were seen. */}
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
  /** Phones find nothing that has no height. */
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
