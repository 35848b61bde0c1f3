import { freshStart, received, remember, startApp } from '../../../../jest/app';
import { getCartCouponsData, getCartCouponsResponse } from '../state/cartCoupons';

beforeEach(freshStart);

test('coupons are those of the shopper’s own segment', async () => {
  remember({ _kvnugeosegment: 'south & west' });
  const { store, until } = startApp();
  store.dispatch(getCartCouponsData());
  await until((state) => getCartCouponsResponse(state).data.promotions?.length);
  const [request] = await received('potentialOrderPromotions');
  expect(request?.url).toMatch(/\/users\/anonymous\/.*&geosegment=south%20%26%20west$/);
});
