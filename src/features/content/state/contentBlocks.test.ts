import { toApiFailure } from '@/services/http';
import { getStateAfter, type Transition } from '../../../../jest/state';
import {
  cartCouponsFailure,
  cartCouponsInit,
  cartCouponsSuccess,
  getCartCouponsResponse,
  resetCartCoupons,
} from './cartCoupons';

const coupons = { promotions: [{ promotion: { endDate: '2027-01-01' } }] };
const noConnection = toApiFailure(new Error());

test.each<Transition>([
  [
    'coupons stay while they are loaded again',
    [cartCouponsSuccess(coupons), cartCouponsInit()],
    getCartCouponsResponse,
    { data: coupons, fetching: true, fetched: false, error: false },
  ],
  [
    'coupons are removed if their request fails',
    [cartCouponsSuccess(coupons), cartCouponsFailure(noConnection)],
    getCartCouponsResponse,
    { data: {}, fetching: false, fetched: true, error: noConnection },
  ],
  [
    'a reset removes the coupons and counts as a response',
    [cartCouponsSuccess(coupons), resetCartCoupons()],
    getCartCouponsResponse,
    { data: {}, fetching: false, fetched: true, error: false },
  ],
])('%s', (_, actions, select, expected) => {
  expect(select(getStateAfter(...actions))).toEqual(expected);
});
