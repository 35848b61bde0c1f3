/** Promotions that a signed-in shopper can use for their next order. */

import { CART_COUPONS_REQUEST } from '@/config/actionTypes';
import type { PromotionEntry } from '@/features/catalogue/state/commerceRecords';
import { createRequestActions, createRequestSlice, RESPONSE_RECEIVED } from '@/services/slices/requestSlice';
import type { RootState } from '@/shell/store/reducers';

export interface CartCoupons {
  promotions?: PromotionEntry[];
}

export const {
  init: cartCouponsInit,
  start: cartCouponsRequest,
  success: cartCouponsSuccess,
  failure: cartCouponsFailure,
} = createRequestActions<{ uid?: string }, CartCoupons>(CART_COUPONS_REQUEST);
export const resetCartCoupons = () => ({ type: CART_COUPONS_REQUEST.RESET });

export const cartCouponsReducer = createRequestSlice<CartCoupons>(CART_COUPONS_REQUEST, {
  keepDataOn: ['INIT'],
  stateReducers: { [CART_COUPONS_REQUEST.RESET]: (state) => ({ ...state, ...RESPONSE_RECEIVED }) },
});

export const getCartCouponsResponse = (state: RootState) => state.cartCouponsReducer;
export const cartCoupons = {
  init: cartCouponsInit,
  start: cartCouponsRequest,
  read: getCartCouponsResponse,
};
export const getCartCouponsFetching = (state: RootState) => state.cartCouponsReducer.fetching;

/** Names under which the web shop uses this code. */
export {
  cartCouponsFailure as getCartCouponsFailure,
  cartCouponsRequest as getCartCouponsData,
  cartCouponsSuccess as getCartCouponSuccess,
  resetCartCoupons as resetCartCouponData,
};
