import { watchSegmentationCoupon } from './effects/cartCoupons';
import { cartCouponsReducer } from './state/cartCoupons';

export const slices = { cartCouponsReducer };
export const watchers = [watchSegmentationCoupon];
