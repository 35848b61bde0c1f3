import { cartCouponsReducer } from './state/cartCoupons';
import {
  liveOrderStatusReducer,
  oneClickCheckoutReducer,
  segmentationBannerReducer,
} from './state/homeWidgets';

export const slices = {
  cartCouponsReducer,
  oneClickCheckoutReducer,
  liveOrderStatusReducer,
  segmentationBannerReducer,
};
