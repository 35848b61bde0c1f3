import { waitFor } from '@testing-library/react-native';
import type { UnknownAction } from 'redux';
import type { RootState } from '@/shell/store/reducers';
import { fault, freshStart, received, startApp } from '../../../../jest/app';
import {
  cancelReturnChargesRequest,
  cancelReturnOrderRequest,
  createExchangeRequest,
  getorderDetailsPage,
  getordersPage,
  getVariantListRequest,
  giftCardResendRequest,
} from '../state/orders';
import { getProfile, postSubscribeMail, updateProfile } from '../state/profile';
import { offlineToOnline } from '../state/storeOrders';

const order = { orderId: '7/1', cookies: { JSESSIONID: 's;1' } };
const lines = [{ entry: 1 }];

beforeEach(freshStart);

const FORM = 'application/x-www-form-urlencoded';

test.each<[request: string, start: UnknownAction, body: object | undefined, type?: string]>([
  [
    'GET in/en/orders/orderlist?orderRefineCode=all&isStoreOrder=false&currentPage=3&pageSize=10',
    getordersPage({ orderRefineCode: 'all', currentPage: 2 }),
    undefined,
    '',
  ],
  [
    'GET in/en/orderDetails/order-code/7%2F1?isStoreOrder=true&position=3',
    getorderDetailsPage({ ...order, isStoreOrder: true, position: 3, comboPosition: -1 }),
    undefined,
    '',
  ],
  [
    'POST in/en/orderDetails/order-code/7%2F1/createCancelReturn?isReturn=true&addressId=store',
    cancelReturnOrderRequest({
      ...order,
      cancelReturnJson: lines,
      accountTransferRequested: false,
      accountDetails: {},
      isCNC: true,
      addressId: 'store',
    }),
    { returnCancelDataList: lines, accountTransferRequested: false },
  ],
  [
    'POST in/en/orderDetails/order/7%2F1/calculate-refund',
    cancelReturnChargesRequest({ ...order, type: 'cancel', cancelReturnJson: lines }),
    { returnCancelDataList: lines, returned: false },
  ],
  [
    'POST in/en/orderDetails/order/7%2F1/createExchangeOrder',
    createExchangeRequest({ ...order, orderEntryPk: 'e', sku: 's', qty: 1, reason: 'small' }),
    { orderEntryPk: 'e', sku: 's', qty: 1, reason: 'small' },
  ],
  ['GET orderDetails/exchange/11/productList', getVariantListRequest({ productCode: '11' }), undefined],
  [
    'GET in/en/orderDetails/order/7%2F1/resendGiftCard/9',
    giftCardResendRequest({ ...order, giftCardPK: '9' }),
    undefined,
  ],
  [
    'GET in/en/newsletter/subscribe?email=a%2Bb%40c.in',
    postSubscribeMail({ email: 'a+b@c.in' }),
    undefined,
    '',
  ],
  [
    'POST users/current/updateProfile?appId=IPHONE',
    updateProfile({ formValues: { firstName: 'आशा' }, cookies: {} }),
    { firstName: 'आशा' },
  ],
  [
    'GET omnicommerce/mobile-number/9876543210/store-invoice/',
    offlineToOnline({ offlineToOnlineUserId: '9876543210' }),
    undefined,
    FORM,
  ],
])('%s', async (request, start, body, type = 'application/json') => {
  const [method, path = ''] = request.split(' ');
  await fault({ match: path, times: 1, status: 200, body: {} });
  startApp().store.dispatch(start);
  await waitFor(async () => expect(await received(path)).toHaveLength(1));
  const [sent] = await received(path);
  expect([sent?.method, sent?.headers['content-type'] ?? '']).toEqual([method, type]);
  expect(sent?.body && JSON.parse(sent.body)).toEqual(body ?? '');
});

interface Case {
  start: UnknownAction;
  answer: { match: string; status: number; body: unknown };
  look: (state: RootState) => unknown;
  outcome: unknown;
}
const cancel = cancelReturnOrderRequest({ ...order, cancelReturnJson: lines });
const REFUND = 'calculate-refund';
const refund = cancelReturnChargesRequest({ ...order, cancelReturnJson: lines });
const entries = [{ id: 1 }, { id: 2 }];

test.each<[string, Case]>([
  [
    'whoever is no shopper there has no orders',
    {
      start: getordersPage({ orderRefineCode: 'all' }),
      answer: { match: 'orderlist', status: 401, body: {} },
      look: (state) => state.ordersPageReducer,
      outcome: { fetched: true, error: false, data: {} },
    },
  ],
  [
    'a cancellation that comes back without success has failed',
    {
      start: cancel,
      answer: {
        match: 'createCancelReturn',
        status: 200,
        body: { returnCancelResponse: { success: false } },
      },
      look: (state) => state.cancelReturnOrderReducer,
      outcome: { fetched: true, error: { status: 200 }, data: {} },
    },
  ],
  [
    'a refund that costs something is shown first',
    {
      start: refund,
      answer: { match: REFUND, status: 200, body: { convenienceCharge: 99 } },
      look: (state) => state.cancelReturnChargesModalReducer,
      outcome: { show: true },
    },
  ],
  [
    'one that is free happens at once',
    {
      start: refund,
      answer: { match: REFUND, status: 200, body: {} },
      look: (state) => state.cancelReturnOrderReducer,
      outcome: { fetched: true },
    },
  ],
  [
    'the first of the orders in a store is the chosen one',
    {
      start: offlineToOnline({ offlineToOnlineUserId: '9' }),
      answer: { match: 'store-invoice', status: 200, body: { entries } },
      look: (state) => state.offlineToOnline,
      outcome: { offlineToOnlineUserSelectedOrder: { data: entries[0] }, processing: false },
    },
  ],
  [
    'orders in a store belong to a mobile number',
    {
      start: offlineToOnline({ offlineToOnlineUserId: '' }),
      answer: { match: 'store-invoice', status: 200, body: { entries } },
      look: (state) => state.offlineToOnline,
      outcome: { offlineToOnlineOrderData: { error: { status: 0 }, data: {} }, processing: false },
    },
  ],
])('%s', async (_, { start, answer, look, outcome }) => {
  await fault({ ...answer, times: 1 });
  const { store } = startApp();
  store.dispatch(start);
  await waitFor(() => expect(look(store.getState())).toMatchObject(outcome as object));
});

const storeOrders = offlineToOnline({ offlineToOnlineUserId: '9' });
const storeOrdersError = (state: RootState) => state.offlineToOnline.offlineToOnlineOrderData.error;
const update = updateProfile({ formValues: {}, cookies: {} });
const updateError = (state: RootState) => state.updateProfileReducer.error;
const profileError = (state: RootState) => state.getProfileReducer.error;
const apiName = 'Offline to online Api';

test.each<[string, UnknownAction, Parameters<typeof fault>[0], (state: RootState) => unknown, object]>([
  [
    'store orders that nobody knows',
    storeOrders,
    { match: 'store-invoice', status: 404, body: { errors: [] } },
    storeOrdersError,
    { apiName, status: 404, ok: false, body: '' },
  ],
  [
    "store orders, refused in the service's words",
    storeOrders,
    { match: 'store-invoice', status: 500, body: { errors: [] } },
    storeOrdersError,
    { apiName, status: 500, ok: false, body: '{"errors":[]}' },
  ],
  [
    'store orders answered by a page',
    storeOrders,
    { match: 'store-invoice', status: 200, body: '<html>' },
    storeOrdersError,
    { apiName, status: 200, ok: true, body: '' },
  ],
  [
    'store orders without a line',
    storeOrders,
    { match: 'store-invoice', drop: 'before' },
    storeOrdersError,
    { apiName, status: 'unknown', ok: false, statusText: 'No response', body: '' },
  ],
  [
    'a profile that is refused',
    update,
    { match: 'updateProfile', status: 400, body: { errors: [] } },
    updateError,
    { status: 400, ok: false, body: { errors: [] } },
  ],
  [
    'a profile without a line',
    update,
    { match: 'updateProfile', drop: 'before' },
    updateError,
    { status: 'error', message: 'Failed to parse error response' },
  ],
  [
    'a profile that does not come',
    getProfile({}),
    { match: '/profile', status: 500, body: 'Down' },
    profileError,
    { message: expect.stringContaining('"status":500') },
  ],
])('what is kept of a failure: %s', async (_, start, answer, look, record) => {
  await fault(answer);
  const { store } = startApp();
  store.dispatch(start);
  await waitFor(() => expect(look(store.getState())).toMatchObject(record));
});
