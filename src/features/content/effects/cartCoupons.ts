import { CART_COUPONS_REQUEST } from '@/config/actionTypes';
import { endedBy, requestWorker, watch } from '@/services/workers';
import { segmentationCouponsApi } from '../api/cartCoupons';

export const watchSegmentationCoupon = watch(
  CART_COUPONS_REQUEST.START,
  'latest',
  endedBy(CART_COUPONS_REQUEST.RESET, requestWorker(CART_COUPONS_REQUEST, segmentationCouponsApi)),
);
