import { toApiFailure } from '@/services/http';
import { getStateAfter, type Transition } from '../../../../jest/state';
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
    'coupons stay while they are loaded again',
    [getCartCouponSuccess(coupons), cartCouponsInit()],
    getCartCouponsResponse,
    { data: coupons, fetching: true, fetched: false, error: false },
  ],
  [
    'coupons are removed if their request fails',
    [getCartCouponSuccess(coupons), getCartCouponsFailure(noConnection)],
    getCartCouponsResponse,
    { data: {}, fetching: false, fetched: true, error: noConnection },
  ],
  [
    'a reset removes the coupons and counts as a response',
    [getCartCouponSuccess(coupons), resetCartCouponData()],
    getCartCouponsResponse,
    { data: {}, fetching: false, fetched: true, error: false },
  ],
])('%s', (_, actions, select, expected) => {
  expect(select(getStateAfter(...actions))).toEqual(expected);
});
