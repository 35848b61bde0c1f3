import { toApiFailure } from '@/services/http';
import { stateAfter, type Transition } from '../../../../jest/state';
import {
  cartCouponsInit,
  getCartCouponSuccess,
  getCartCouponsFailure,
  getCartCouponsResponse,
  resetCartCouponData,
} from './cartCoupons';

const coupons = { promotions: [{ promotion: { endDate: '2027-01-01' } }] };
const noConnection = toApiFailure(new Error());

test.each<Transition>([
  [
    'coupons stay while they are asked for again',
    [getCartCouponSuccess(coupons), cartCouponsInit()],
    getCartCouponsResponse,
    { data: coupons, fetching: true, fetched: false, error: false },
  ],
  [
    'coupons go when they cannot be fetched',
    [getCartCouponSuccess(coupons), getCartCouponsFailure(noConnection)],
    getCartCouponsResponse,
    { data: {}, fetching: false, fetched: true, error: noConnection },
  ],
  [
    'a guest has no coupons, without a request',
    [getCartCouponSuccess(coupons), resetCartCouponData()],
    getCartCouponsResponse,
    { data: {}, fetching: false, fetched: true, error: false },
  ],
])('%s', (_, actions, look, expected) => {
  expect(look(stateAfter(...actions))).toEqual(expected);
});
