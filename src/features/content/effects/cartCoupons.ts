import { CART_COUPONS_REQUEST } from '@/config/actionTypes';
import { cancelOn, createRequestWorker, watch } from '@/services/workers';
import { fetchCartCoupons } from '../api/cartCoupons';

export const watchCartCoupons = watch(
  CART_COUPONS_REQUEST.START,
  'latest',
  cancelOn(CART_COUPONS_REQUEST.RESET, createRequestWorker(CART_COUPONS_REQUEST, fetchCartCoupons)),
);

/** Names under which the web shop uses this code. */
export { watchCartCoupons as watchSegmentationCoupon };
