import { waitFor } from '@testing-library/react-native';
import type { UnknownAction } from 'redux';
import {
  getReceivedRequests,
  resetAppAndSandbox,
  setStoredValues,
  simulateFault,
  startApp,
} from '../../../../jest/app';
import { sandboxData } from '../../../../sandbox/sandboxData';
import { issueTokens } from '../../../../sandbox/tokens';
import {
  basketSummaryInit,
  basketSummaryRequest,
  getBasketSummaryResponse,
  liveOrderStatusRequest,
  resetBasketSummary,
  segmentationBannerRequest,
} from '../state/homeWidgets';

const WIDGET = '/uberHome/';
const user = 'asha.menon@mail.test';

beforeEach(resetAppAndSandbox);
afterEach(() => jest.useRealTimers());

const REQUESTS: [what: string, start: UnknownAction, path: string, query: string][] = [
  [
    "a signed-in shopper's basket",
    basketSummaryRequest({ user }),
    '/asha.menon%40mail.test/uberHome/uberHomeCart',
    '',
  ],
  [
    "the basket of a signed-in shopper whose details haven't loaded yet",
    basketSummaryRequest({ user: 'anonymous' }),
    '/current/uberHome/uberHomeCart',
    '',
  ],
  [
    "a guest's basket",
    basketSummaryRequest({ user: 'anonymous' }),
    '/anonymous/uberHome/uberHomeCart',
    '&guid=cart-7',
  ],
  ["a signed-in shopper's order", liveOrderStatusRequest({}), '/current/uberHome/uberHomeActiveOrder', ''],
  [
    "a signed-in shopper's banner",
    segmentationBannerRequest({ user }),
    '/asha.menon%40mail.test/uberHome/segementComponents',
    '&fields=OPTIMIZED&city=NEW%20DELHI',
  ],
];
test.each(REQUESTS)('the home page requests %s', async (_, start, path, query) => {
  const token = path.includes('anonymous') ? '' : issueTokens(sandboxData.shoppers[0]).access_token;
  setStoredValues({ loggedIn_access_token: token, _kvnub: 'cart-7', _kvnucity: 'NEW DELHI' });
  startApp().store.dispatch(start);
  await waitFor(async () => {
    const [request] = await getReceivedRequests(WIDGET);
    expect(request?.url.split('/users')[1]).toBe(`${path}?appId=IPHONE${query}`);
    expect(request?.headers.access_token).toMatch(token || /guest/);
    expect(request?.headers['content-type']).toBe(path.endsWith('Cart') ? 'application/json' : undefined);
  });
});

test.each([
  ['the next visit to the home page has sent a new request', true, 2],
  ['the shopper has signed out', false, undefined],
])('a late response with the basket is ignored if %s', async (_, hasNextVisit, count) => {
  jest.useFakeTimers();
  setStoredValues({ _kvnub: 'cart-7' });
  const { store } = startApp();
  const requestBasket = () => {
    store.dispatch(basketSummaryInit());
    store.dispatch(basketSummaryRequest({ user: 'anonymous' }));
  };
  await simulateFault({ match: WIDGET, status: 200, body: { totalUnitCount: 1 }, delayMs: 300 });
  requestBasket();
  await waitFor(async () => expect(await getReceivedRequests(WIDGET)).toHaveLength(1), { interval: 1 });
  await simulateFault({ match: WIDGET, status: 200, body: { totalUnitCount: 2 } });
  if (hasNextVisit) requestBasket();
  else store.dispatch(resetBasketSummary());
  await jest.advanceTimersByTimeAsync(500);
  expect(getBasketSummaryResponse(store.getState()).data.totalUnitCount).toBe(count);
});
