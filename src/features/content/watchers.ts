import { watchCartCoupons } from './effects/cartCoupons';
import { watchBasketSummary, watchLiveOrderStatus, watchSegmentationBanner } from './effects/homeWidgets';

export const watchers = [watchCartCoupons, watchBasketSummary, watchLiveOrderStatus, watchSegmentationBanner];
