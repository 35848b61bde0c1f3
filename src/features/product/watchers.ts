import {
  watchAudioVideoAppointment,
  watchAudioVideoFeature,
  watchAudioVideoTimeSlot,
} from './effects/appointments';
import { watchCompleteCollection } from './effects/completeLook';
import { watchNearByStores } from './effects/nearByStores';
import { watchSubscribe } from './effects/notifyMe';
import { watchEmiRequest, watchPromotionOffer } from './effects/offers';
import { watchPricePromotion } from './effects/pricePromotion';
import { watchProductPage } from './effects/productPage';
import { watchReview, watchReviewUseful, watchWriteReview } from './effects/reviews';
import { watchSizeGuide } from './effects/sizeGuide';
import { watchShippingReturn, watchVariantDetail } from './effects/variants';

export const watchers = [
  watchProductPage,
  watchPricePromotion,
  watchSizeGuide,
  watchSubscribe,
  watchVariantDetail,
  watchShippingReturn,
  watchReview,
  watchWriteReview,
  watchReviewUseful,
  watchEmiRequest,
  watchPromotionOffer,
  watchNearByStores,
  watchCompleteCollection,
  watchAudioVideoFeature,
  watchAudioVideoTimeSlot,
  watchAudioVideoAppointment,
];
