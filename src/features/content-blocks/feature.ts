import { cartCouponsReducer } from './state/cartCoupons';

export const slices = { cartCouponsReducer };
export const watchers = [];
