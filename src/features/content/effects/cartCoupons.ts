import { CART_COUPONS_REQUEST } from '@/config/actionTypes';
import { cancelOn, createRequestWorker, watch } from '@/services/workers';
import { segmentationCouponsApi } from '../api/cartCoupons';

export const watchSegmentationCoupon = watch(
  CART_COUPONS_REQUEST.START,
  'latest',
  cancelOn(CART_COUPONS_REQUEST.RESET, createRequestWorker(CART_COUPONS_REQUEST, segmentationCouponsApi)),
);
