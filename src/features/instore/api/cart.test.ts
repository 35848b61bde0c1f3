import type { Shopper } from '@/services/session/shopper';
import { freshStart, received } from '../../../../jest/app';
import {
  applyCouponCodeApi,
  getPotentialPromotionApi,
  instoreBasketUpdateQuantityApi,
  instoreGetCartApi,
} from './cart';

test.each([
  ['own', 'current'],
  ["a guest's", 'anonymous'],
] as const)('requests about %s cart say that they are in JSON, also without a body', async (_, user) => {
  await freshStart();
  const status = { _kvnInstoreCode: '7', _kvnubInstore: 'g' } as Shopper['status'];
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
