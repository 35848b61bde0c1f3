import { getReceivedRequests, resetAppAndSandbox, simulateFault, startApp } from '../../../../jest/app';
import { shippingReturnRequest } from '../state/availability';

beforeEach(resetAppAndSandbox);

test.each([
  ["a member's request is repeated as a guest request", { userGrouphash: 'h', did: 'd' }, 'd', [false, true]],
  ["a guest's request is repeated", {}, '', [true, true]],
])('if loading the shipping policy fails, %s', async (_, request, did, withToken) => {
  await simulateFault({ match: 'shippingAndReturn', times: 1, status: 500 });
  const { store, until } = startApp();
  store.dispatch(shippingReturnRequest(request));
  await until(({ shippingReturnReducer }) => shippingReturnReducer.fetched);
  expect(store.getState().shippingReturnReducer.data).toMatchObject({
    did,
    returns: { returnSteps: expect.any(Array) },
  });
  const requests = await getReceivedRequests('shippingAndReturn');
  expect(requests.map(({ headers }) => 'access_token' in headers)).toEqual(withToken);
});
