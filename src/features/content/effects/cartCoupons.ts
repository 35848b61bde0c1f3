import { call, select } from 'typed-redux-saga';
import { CART_COUPONS_REQUEST } from '@/config/actionTypes';
import { getUserInfo } from '@/services/session/user';
import { endedBy, requestWorker, watch } from '@/services/workers';
import { segmentationCouponsApi } from '../api/cartCoupons';

const ask = requestWorker(CART_COUPONS_REQUEST, segmentationCouponsApi);

/** An answer that comes after the reset is dropped: the shopper it was for may have signed out. */
export const watchSegmentationCoupon = watch(
  CART_COUPONS_REQUEST.START,
  'latest',
  endedBy(CART_COUPONS_REQUEST.RESET, function* handleCartCouponSaga({ type }) {
    const { uid } = yield* select(getUserInfo);
    yield* call(ask, { type, payload: { uid } });
  }),
);
