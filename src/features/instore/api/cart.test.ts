import type { Shopper } from '@/services/session/shopper';
import { getReceivedRequests, resetAppAndSandbox, simulateFault } from '../../../../jest/app';
import {
  applyCouponCodeApi,
  fetchCarryBags,
  getPotentialPromotionApi,
  instoreBasketUpdateQuantityApi,
  instoreGetCartApi,
} from './cart';

const status = { _kvnInstoreCode: '7', _kvnubInstore: 'g' } as Shopper['status'];

beforeEach(resetAppAndSandbox);

test('a list of carry bags is accepted with any successful HTTP status', async () => {
  const bags = { carryBags: [{ code: '1' }] };
  await simulateFault({ match: 'getCarryBags', status: 201, body: bags });
  expect(await fetchCarryBags({}, { user: 'current', token: '', status })).toEqual(bags);
});

test.each([
  ['signed-in shopper', 'current'],
  ['guest', 'anonymous'],
] as const)("a %s's cart requests are sent as JSON, even without a body", async (_, user) => {
  const shopper: Shopper = { user, token: '', status };
  // The backend rejects all of them, because the token is empty.
  await Promise.allSettled([
    instoreGetCartApi({}, shopper),
    instoreBasketUpdateQuantityApi({ entryNumber: 0, quantity: 0 }, shopper),
    applyCouponCodeApi({ couponCode: 'a' }, shopper),
    getPotentialPromotionApi({}, shopper),
  ]);
  const types = (await getReceivedRequests('selfCheckout')).map(({ headers }) => headers['content-type']);
  expect(types).toEqual(Array(4).fill('application/json'));
});
