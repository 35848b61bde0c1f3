import {
  watchAppointmentAvailability,
  watchAppointmentBooking,
  watchAppointmentTimeSlots,
} from './effects/appointments';
import { watchLookProducts } from './effects/completeLook';
import { watchNotifyMe } from './effects/notifyMe';
import { watchEmiRequest, watchPromotionOffer } from './effects/offers';
import { watchPricePromotion } from './effects/pricePromotion';
import { watchProductPage } from './effects/productPage';
import { watchReview, watchReviewUseful, watchWriteReview } from './effects/reviews';
import { watchSizeGuide } from './effects/sizeGuide';
import { watchNearbyStores } from './effects/storeSearch';
import { watchShippingReturn, watchVariantDetail } from './effects/variants';

export const watchers = [
  watchProductPage,
  watchPricePromotion,
  watchSizeGuide,
  watchNotifyMe,
  watchVariantDetail,
  watchShippingReturn,
  watchReview,
  watchWriteReview,
  watchReviewUseful,
  watchEmiRequest,
  watchPromotionOffer,
  watchNearbyStores,
  watchLookProducts,
  watchAppointmentAvailability,
  watchAppointmentTimeSlots,
  watchAppointmentBooking,
];
