import { fault, freshStart, received, startApp } from '../../../../jest/app';
import { getShippingReturn } from '../state/availability';

beforeEach(freshStart);

test.each([
  ['whom the web shop knows, and then as a guest', { userGrouphash: 'h', did: 'd' }, 'd', [false, true]],
  ['as a guest, and then once more', {}, '', [true, true]],
])('how the shop ships is asked by a shopper %s', async (_, request, did, withToken) => {
  await fault({ match: 'shippingAndReturn', times: 1, status: 500 });
  const { store, until } = startApp();
  store.dispatch(getShippingReturn(request));
  await until(({ shippingReturnReducer }) => shippingReturnReducer.fetched);
  expect(store.getState().shippingReturnReducer.data).toMatchObject({
    did,
    returns: { returnSteps: expect.any(Array) },
  });
  const sent = await received('shippingAndReturn');
  expect(sent.map(({ headers }) => 'access_token' in headers)).toEqual(withToken);
});
