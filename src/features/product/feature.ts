import { lazyScreen } from '@/services/lazyScreen';
import { watchUnbxdRecommendations } from '../catalogue/effects/recommendations';
import {
  customersAlsoViewedReducer,
  recentlyViewedReducer,
  unbxdRecommendationReducer,
  youMayAlsoLikeReducer,
} from '../catalogue/state/recommendations';
import { watchSubscribe } from './effects/notifyMe';
import { watchPricePromotion } from './effects/pricePromotion';
import { watchProductPage } from './effects/productPage';
import { watchReview, watchReviewUseful, watchWriteReview } from './effects/reviews';
import { watchSizeGuide } from './effects/sizeGuide';
import { watchShippingReturn, watchVariantDetail } from './effects/variants';
import {
  audioVideoAppointmentReducer,
  audioVideoFeatureReducer,
  audioVideoTimeSlotReducer,
} from './state/appointments';
import { nearByStoresReducer, shippingReturnReducer, subscriptionReducer } from './state/availability';
import { completeCollectionReducer } from './state/completeLook';
import { emiPlanReducer, pricePromotionReducer, promotionOfferReducer } from './state/offers';
import {
  colorAutoScrollReducer,
  giftCardReceiverModalReducer,
  goToBasketTextReducer,
  productOverviewReducer,
  showReviewModalReducer,
} from './state/productDialogs';
import { productFormReducer } from './state/productForm';
import { productPageReducer, socialProofReducer } from './state/productPage';
import { quickViewReducer, stlSizeReducer, variantDetailReducer } from './state/quickAdd';
import { reviewReducer, reviewUsefullReducer, writeReviewReducer } from './state/reviews';
import { brandSizeInfo, sizeGuideReducer } from './state/sizes';

export const slices = {
  promotionOfferReducer,
  pricePromotionReducer,
  variantDetailReducer,
  quickViewReducer,
  reviewReducer,
  writeReviewReducer,
  showReviewModalReducer,
  reviewUsefullReducer,
  sizeGuideReducer,
  audioVideoFeatureReducer,
  audioVideoAppointmentReducer,
  audioVideoTimeSlotReducer,
  nearByStoresReducer,
  productPageReducer,
  productFormReducer,
  completeCollectionReducer,
  recentlyViewedReducer,
  youMayAlsoLikeReducer,
  notifyMeReducer: subscriptionReducer,
  emiPlanReducer,
  shippingReturnReducer,
  customersAlsoViewedReducer,
  giftCardReceiverModalReducer,
  goToBasketTextReducer,
  stlSizeReducer,
  unbxdRecommendationReducer,
  productOverviewReducer,
  brandSizeInfo,
  socialProofReducer,
  colorAutoScrollReducer,
};
export const screens = { Product: lazyScreen(() => import('./screens/page/Product')) };
export const watchers = [
  watchUnbxdRecommendations,
  watchProductPage,
  watchPricePromotion,
  watchSizeGuide,
  watchSubscribe,
  watchVariantDetail,
  watchShippingReturn,
  watchReview,
  watchWriteReview,
  watchReviewUseful,
];
