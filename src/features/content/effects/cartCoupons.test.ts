import { waitFor } from '@testing-library/react-native';
import {
  getReceivedRequests,
  resetAppAndSandbox,
  setStoredValues,
  simulateFault,
  startApp,
} from '../../../../jest/app';
import { sandboxData } from '../../../../sandbox/sandboxData';
import { issueTokens } from '../../../../sandbox/tokens';
import { cartCouponsRequest, getCartCouponsResponse } from '../state/cartCoupons';

beforeEach(async () => {
  await resetAppAndSandbox();
  setStoredValues({ loggedIn_access_token: issueTokens(sandboxData.shoppers[0]).access_token });
});
afterEach(() => jest.useRealTimers());

test("coupons are requested for the shopper's geographic segment", async () => {
  setStoredValues({ _kvnugeosegment: 'south & west' });
  const { store, until } = startApp();
  store.dispatch(cartCouponsRequest({}));
  await until((state) => getCartCouponsResponse(state).data.promotions?.length);
  const [request] = await getReceivedRequests('potentialOrderPromotions');
  expect(request?.url).toMatch(/\/users\/current\/.*&geosegment=south%20%26%20west$/);
});

test("a late response to an earlier request doesn't replace the coupons", async () => {
  jest.useFakeTimers();
  const { store } = startApp();
  const createResponse = (endDate: string) => ({
    match: 'potentialOrderPromotions',
    status: 200,
    body: { promotions: [{ promotion: { endDate } }] },
  });
  await simulateFault({ ...createResponse('2027-01-01'), delayMs: 300 });
  store.dispatch(cartCouponsRequest({}));
  await waitFor(async () => expect(await getReceivedRequests('potentialOrderPromotions')).toHaveLength(1), {
    interval: 1,
  });
  await simulateFault(createResponse('2027-02-02'));
  store.dispatch(cartCouponsRequest({}));
  await jest.advanceTimersByTimeAsync(500);
  expect(getCartCouponsResponse(store.getState()).data).toEqual(createResponse('2027-02-02').body);
});
