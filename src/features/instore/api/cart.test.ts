import type { Shopper } from '@/services/session/shopper';
import { fault, freshStart, received } from '../../../../jest/app';
import {
  applyCouponCodeApi,
  extraCarryBagApi,
  getPotentialPromotionApi,
  instoreBasketUpdateQuantityApi,
  instoreGetCartApi,
} from './cart';

const status = { _kvnInstoreCode: '7', _kvnubInstore: 'g' } as Shopper['status'];

beforeEach(freshStart);

test('bags are for sale with any good answer', async () => {
  const bags = { carryBags: [{ code: '1' }] };
  await fault({ match: 'getCarryBags', status: 201, body: bags });
  expect(await extraCarryBagApi({}, { user: 'current', token: '', status })).toEqual(bags);
});

test.each([
  ['own', 'current'],
  ["a guest's", 'anonymous'],
] as const)('requests about %s cart say that they are in JSON, also without a body', async (_, user) => {
  const shopper: Shopper = { user, token: '', status };
  // Nobody is signed in, so all are refused.
  await Promise.allSettled([
    instoreGetCartApi({}, shopper),
    instoreBasketUpdateQuantityApi({ entryNumber: 0, quantity: 0 }, shopper),
    applyCouponCodeApi({ couponCode: 'a' }, shopper),
    getPotentialPromotionApi({}, shopper),
  ]);
  const types = (await received('selfCheckout')).map(({ headers }) => headers['content-type']);
  expect(types).toEqual(Array(4).fill('application/json'));
});
