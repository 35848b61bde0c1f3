import { watchSegmentationCoupon } from './effects/cartCoupons';
import {
  watchLiveOrderStatus,
  watchOneClickCheckoutRequest,
  watchSegmentationBanner,
} from './effects/homeWidgets';

export const watchers = [
  watchSegmentationCoupon,
  watchOneClickCheckoutRequest,
  watchLiveOrderStatus,
  watchSegmentationBanner,
];
