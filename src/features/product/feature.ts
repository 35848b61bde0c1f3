import { createLazyScreen } from '@/services/lazyScreen';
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
  notifyMeReducer: subscriptionReducer,
  emiPlanReducer,
  shippingReturnReducer,
  giftCardReceiverModalReducer,
  goToBasketTextReducer,
  stlSizeReducer,
  productOverviewReducer,
  brandSizeInfo,
  socialProofReducer,
  colorAutoScrollReducer,
};
export const screens = {
  Product: createLazyScreen(async () => ({
    default: (await import('@/features/checkout/screens/purchase')).Product,
  })),
};
