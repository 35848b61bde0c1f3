import { waitFor } from '@testing-library/react-native';
import { userSegmentsSuccess } from '@/features/location/state/userSegments';
import { metaDataRequest } from '@/services/navigation/routerState';
import type { RootState } from '@/shell/store/reducers';
import { getReceivedRequests, resetAppAndSandbox, simulateFault, startApp } from '../../../../jest/app';
import { categoryPageRequest, getCategoryPageResponse } from '../state/categoryPages';
import {
  departmentPageInit,
  departmentPageRequest,
  getDepartmentPageState,
  getDepartmentSlotsById,
} from '../state/departmentPages';
import {
  getShopInShopLogo,
  getShopInShopPageResponse,
  shopInShopPageInit,
  shopInShopPageRequest,
} from '../state/shopInShopPage';
import { appDataRequest, prelandingPageRequest } from '../state/webShopContent';

beforeEach(resetAppAndSandbox);
afterEach(() => jest.useRealTimers());

const createPageResponse = (slotId: string) => ({
  status: 200,
  body: { pageId: slotId, slots: [{ slotId }] },
});
const expiredToken = { status: 401, body: { errors: [{ type: 'AccessDeniedException' }] } };
const waitForRequest = (match: string) =>
  waitFor(async () => expect(await getReceivedRequests(match)).toHaveLength(1), { interval: 2 });
const getRequestedPaths = async (match: string) =>
  (await getReceivedRequests(match)).map(({ url }) => url.split('auralisin/en/')[1]);

describe('departments', () => {
  const getWomenPage = (state: RootState) => getDepartmentPageState(state, 'women');
  const PAGE = 'womendepartmentpage-v2';

  test("a department page is requested for the shopper's segments, and kept when another one loads", async () => {
    await simulateFault({ match: 'pageId=women', ...createPageResponse('dresses') });
    await simulateFault({ match: 'pageId=kids', delayMs: 20, ...createPageResponse('toys') });
    const { store, until } = startApp();
    store.dispatch(userSegmentsSuccess({ segmentData: ['MEMBERSHIP', 'A&B'] }));
    store.dispatch(departmentPageRequest({ did: 'kids' }));
    store.dispatch(departmentPageRequest({ did: 'women' }));
    await until((state) => getDepartmentPageState(state, 'kids').fetched);

    expect(Object.keys(getDepartmentSlotsById(store.getState(), 'women'))).toEqual(['dresses']);
    expect(await getRequestedPaths(PAGE)).toEqual([
      `cmsPage/getCmsPage?appId=IPHONE&fields=OPTIMIZED&userGrouphash=&brandEx=true&pageId=${PAGE}&sg=MEMBERSHIP&sg=A%26B`,
    ]);
  });

  test.each([
    ['a server error', { status: 500, body: 'Oops' }, 1],
    ['an expired token', expiredToken, 2],
  ])('a department is requested again after %s', async (_, failure, tokens) => {
    await simulateFault({ match: PAGE, ...failure });
    await simulateFault({ match: PAGE, ...createPageResponse('dresses') });
    const { store, until } = startApp();
    store.dispatch(departmentPageRequest({ did: 'women' }));
    await until((state) => getWomenPage(state).fetched);

    expect(getWomenPage(store.getState())).toMatchObject({
      error: false,
      data: { did: 'women', pageId: 'dresses' },
    });
    expect(await getReceivedRequests('oauth/token')).toHaveLength(tokens);
  });

  test("a department isn't requested again after a connection error", async () => {
    await simulateFault({ match: PAGE, drop: 'before' });
    const { store, until } = startApp();
    store.dispatch(departmentPageRequest({ did: 'women' }));
    await until((state) => getWomenPage(state).fetched);

    expect(getWomenPage(store.getState()).error).toMatchObject({ status: 0 });
    expect(await getReceivedRequests(PAGE)).toHaveLength(1);
  });

  test("if two requests for a department fail, there isn't a third one", async () => {
    await simulateFault({ match: PAGE, times: 9, status: 404, body: {} });
    const { store, until } = startApp();
    store.dispatch(departmentPageInit({ did: 'women' }));
    store.dispatch(departmentPageRequest({ did: 'women' }));
    await until((state) => getWomenPage(state).fetched);

    expect(getWomenPage(store.getState())).toMatchObject({
      error: { status: 404, did: 'women' },
      fetching: false,
    });
    expect(await getReceivedRequests(PAGE)).toHaveLength(2);
  });
});

describe('shop-in-shop pages', () => {
  test.each([
    ['keeps its slashes', 'brand/summer', 'brand/summer'],
    ["can't lead to another path or add a query", '../users/a?b&c', '%252E%252E/users/a%3Fb%26c'],
  ])('in a request, the ID of a shop-in-shop %s', async (_, sisid, path) => {
    const { store, until } = startApp();
    store.dispatch(shopInShopPageRequest({ sisid }));
    await until((state) => getShopInShopPageResponse(state).fetched);
    expect(await getRequestedPaths('cmsPage')).toEqual([`cmsPage/sis/${path}?appId=IPHONE&fields=OPTIMIZED`]);
  });

  test('a shop-in-shop page never shows the logo of another one, even if that was requested later', async () => {
    const logo = [{ format: 'iphone', url: 'one.png' }];
    await simulateFault({ match: 'sis/one', status: 200, body: { logo, slots: [] } });
    await simulateFault({ match: 'sis/slow', delayMs: 300, ...createPageResponse('late') });
    await simulateFault({ match: 'sis/gone', delayMs: 600, status: 404, body: {} });
    const { store, until } = startApp();
    store.dispatch(shopInShopPageRequest({ sisid: 'one' }));
    await until((state) => getShopInShopPageResponse(state).fetched);
    jest.useFakeTimers();
    for (const sisid of ['slow', 'gone']) {
      store.dispatch(shopInShopPageInit());
      store.dispatch(shopInShopPageRequest({ sisid }));
      await waitForRequest(`sis/${sisid}`);
    }
    await jest.advanceTimersByTimeAsync(1000);
    expect(getShopInShopPageResponse(store.getState()).error).toMatchObject({ status: 404 });
    expect(['one', 'gone'].map((sisid) => getShopInShopLogo(store.getState(), sisid))).toEqual([logo, []]);
  });
});

test('the category page shows the tab that was tapped last, even if another tab loads later', async () => {
  await simulateFault({ match: 'shop/women', delayMs: 300, ...createPageResponse('dresses') });
  await simulateFault({ match: 'shop/kids%20toys?', ...createPageResponse('toys') });
  const { store } = startApp();
  jest.useFakeTimers();
  for (const selectedDeptUrl of ['/women', '/kids%20toys']) {
    store.dispatch(categoryPageRequest({ selectedDeptUrl }));
    await waitForRequest(`shop${selectedDeptUrl}`);
  }
  await jest.advanceTimersByTimeAsync(1000);
  expect(getCategoryPageResponse(store.getState()).data.pageId).toBe('toys');
});

test.each([
  ['navigation', appDataRequest(), 'cmsNavigationData?appId=IPHONE&pageId=auralisin-Homepage&fields=FULL'],
  [
    'pre-landing page',
    prelandingPageRequest(),
    'cmsPage?appId=IPHONE&pageId=auralisin-PrelandingPage&fields=OPTIMIZED',
  ],
  [
    'search page',
    metaDataRequest({ pageId: 'searchpage', searchCode: 'S', query: { pageName: 'N' } }),
    'cmsPage/getMetaInfo?appId=IPHONE&pageId=searchpage&fields=FULL&code=SSearchPage&code=N',
  ],
  [
    'department',
    metaDataRequest({ pageId: 'departmentpage', code: 'C', query: { pageName: 'N' } }),
    '&code=C-N-department',
  ],
  ['page', metaDataRequest({ pageId: 'x', code: 'C' }), '&fields=FULL&code=C'],
])("the request for the web shop's %s has the right URL", async (_, action, expectedUrl) => {
  const { store, until } = startApp();
  store.dispatch(action);
  await until((state) =>
    [state.appReducer, state.homePageReducer, state.metaDataReducer].some(({ fetched }) => fetched),
  );
  expect((await getRequestedPaths('/cms'))[0]).toContain(expectedUrl);
});
