import { act } from '@testing-library/react-native';
import { navigationRef } from '@/app/navigation/navigation';
import { updateRouter } from '@/app/navigation/routerState';
import type { RootState } from '@/app/store/reducers';
import { fault, freshStart, received, startApp } from '../../../../jest/app';
import { openRoute } from '../../../../jest/route';
import {
  getUnbxdCategoryData,
  getUnbxdListingPageResponse,
  unbxdCategoryDataStart,
  unbxdListingPage,
} from '../state/listing';
import { parseListingPath } from '../state/listingPath';

beforeEach(freshStart);

const SERVICE = 'products.search.example';
const SHIRTS = '/in/en/search?q=shirt';
const listing = (path: string) => updateRouter({ asPath: path, query: parseListingPath(path) });
const slice = getUnbxdListingPageResponse;
const codes = (state: RootState) =>
  slice(state).data.response?.products?.map(({ productCode }) => productCode) ?? [];

test('the service is asked for what the path says, and a link can add nothing to that', async () => {
  const { store, until } = startApp();
  const facets = 'color.en:red:color.en:navy:index:price:x&rows=9:1" OR y';
  store.dispatch(
    listing(`${SHIRTS}${encodeURIComponent(`:${facets}`)}&price=100,900&discount=10,1] OR z:[1 TO 2`),
  );
  store.dispatch(unbxdListingPage({ p: 1 }));
  await until((state) => slice(state).fetched);

  const [request] = await received(SERVICE);
  const { pathname, searchParams } = new URL(request?.url ?? '');
  expect(pathname).toMatch(/^\/[\da-f]{32}\/search-sandbox-[\w-]+\/search$/);
  expect(Object.fromEntries(searchParams)).toMatchObject({
    rows: '12',
    page: '2',
    q: 'shirt',
    sort: 'price asc',
  });
  expect(searchParams.getAll('filter')).toEqual([
    'color_uFilter:"red" OR color_uFilter:"navy"',
    'x&rows=9:"1\\" OR y"',
    'price:[100 TO 900]',
    'inStock:"1"',
    'approvalStatus:"1"',
  ]);
  expect(request?.headers).toMatchObject({
    'unbxd-user-id': 'uid-0123456789abcdef0123',
    'unbxd-device-type': '{"type":"mobile","os":"ios","source":"app"}',
  });
});

test.each([
  ['the next page', SHIRTS, 1, 12],
  ['the same page again', SHIRTS, 0, 12],
  ['another listing', '/in/en/search?q=dress', 0, 0],
])('when %s does not come, %s page %i leaves %i products', async (_, path, p, left) => {
  const { store, until } = startApp();
  store.dispatch(listing(SHIRTS));
  store.dispatch(unbxdListingPage({ p: 0 }));
  await until((state) => codes(state).length);

  await fault({ match: SERVICE, status: 503 });
  store.dispatch(listing(path));
  store.dispatch(unbxdListingPage({ p }));
  await until((state) => slice(state).error);
  expect(codes(store.getState())).toHaveLength(left);

  store.dispatch(unbxdListingPage({ p }));
  await until((state) => !slice(state).error);
  expect(codes(store.getState())).toHaveLength(p ? 24 : 12);
});

test('an answer that comes after the shopper asked for something else is dropped', async () => {
  const late = { delayMs: 20 };
  await fault({ match: 'q=shirt', ...late });
  await fault({ match: 'categoryId=slow', ...late, status: 200, body: { name: 'Slow' } });
  await fault({ match: 'categoryId=quick', status: 200, body: { name: 'Quick' } });
  const { store, until } = startApp();
  for (const [path, categoryId] of [
    [SHIRTS, 'slow'],
    ['/in/en/search?q=dress', 'quick'],
  ] as const) {
    store.dispatch(listing(path));
    store.dispatch(unbxdListingPage({ p: 0 }));
    store.dispatch(unbxdCategoryDataStart({ categoryId }));
  }
  await until((state) => codes(state).length && getUnbxdCategoryData(state).fetched);

  // By the time that this page is there, the late answers have come too.
  await fault({ match: 'page=2', delayMs: 30 });
  store.dispatch(unbxdListingPage({ p: 1 }));
  await until((state) => slice(state).data.loadMorePage === 1);
  expect(slice(store.getState()).data.searchMetaData?.queryParams?.q).toBe('dress');
  expect(getUnbxdCategoryData(store.getState()).data.name).toBe('Quick');
});

test.each([
  ['goes home', 'Listing'],
  ['leaves a shopper who has gone on where they are', 'Product'],
] as const)('a category that has nothing %s', async (_, route) => {
  const { store, until } = await openRoute(route, { path: '/in/en/c/nothing' });
  store.dispatch(listing('/in/en/c/nothing'));
  await act(async () => {
    store.dispatch(unbxdListingPage({ p: 0 }));
    await until((state) => slice(state).fetched);
  });
  expect(navigationRef.getCurrentRoute()?.name).toBe(route === 'Listing' ? 'UberHome' : route);
});
