import { act, fireEvent, screen } from '@testing-library/react-native';
import { homeRecommendationsSuccess, recommendationsInit } from '@/features/catalogue/state/recommendations';
import { addRecentSearch, getRecentSearches } from '@/features/search/api/recentSearches';
import { parseListingPath } from '@/features/search/state/listingPath';
import { navigationRef } from '@/services/navigation/navigation';
import type { RouteParams } from '@/services/navigation/routes';
import {
  getReceivedRequests,
  getSdkEvents,
  resetAppAndSandbox,
  setStoredValues,
  simulateFault,
} from '../../../../../jest/app';
import { openRoute } from '../../../../../jest/route';
import { sandboxData } from '../../../../../sandbox/sandboxData';
import { issueTokens } from '../../../../../sandbox/tokens';
import Search from './Search';

const field = () => screen.getByLabelText('What are you looking for?');
const type = (text: string) => fireEvent.changeText(field(), text);
const pass = (time: number) => act(() => jest.advanceTimersByTimeAsync(time));

beforeEach(async () => {
  jest.useFakeTimers();
  await resetAppAndSandbox();
});
afterEach(() => jest.useRealTimers());

test('the search field accepts letters and digits, and shows suggestions after a pause', async () => {
  await openRoute('Search', {}, Search);
  for (const [typed, shown] of [
    ['t-', 't'],
    [' ', 't'],
    ['a-b-c', 'ab-c'],
    ['<script>x</script>top=', 'top'],
    ['jean', 'jean'],
    ['jeans', 'jeans'],
  ] as const) {
    type(typed);
    expect(field().props.value).toBe(shown);
    await pass(200);
  }
  await pass(100);
  const searchedTexts = (await getReceivedRequests('version=V2')).map(({ url }) =>
    new URL(url).searchParams.get('q'),
  );
  expect(searchedTexts).toEqual(['jeans']);
  screen.getByText('Jeans & Trousers');

  type('je');
  expect(screen.queryByText('Jeans & Trousers')).toBeNull();
});

test('suggestions stay while the shopper edits the term, but not for another term', async () => {
  await openRoute('Search', {}, Search);
  type('jean');
  await pass(300);
  for (const [typed, isShown] of [
    ['jeans', true],
    ['jea', true],
    ['shirt', false],
  ] as const) {
    type(typed);
    expect(!!screen.queryByText('Jeans & Trousers')).toBe(isShown);
  }
});

test('when the shopper returns from a suggested listing, suggestions for its name are shown', async () => {
  await openRoute('Search', {}, Search);
  type('trou');
  await pass(300);
  fireEvent.press(screen.getByText('Jeans & Trousers'));
  await pass(300);
  act(() => navigationRef.goBack());
  screen.getByText('Jeans & Trousers');
});

test.each([
  ['typed', 'kurta 50', () => fireEvent(field(), 'submitEditing'), ''],
  ['recent', 'a & b?', () => fireEvent.press(screen.getByText('a & b?')), 2],
  ['popular', 'blue jeans', () => fireEvent.press(screen.getByText('blue jeans')), 2],
])(
  'a search for a %s term opens its listing, and is stored and reported once',
  async (_, term, choose, position) => {
    await addRecentSearch('a & b?');
    await addRecentSearch('shirt');
    await openRoute('Search', {}, Search);
    await pass(0);
    type('kurta 50 ');
    choose();
    await pass(1000);

    const { path = '' }: RouteParams = navigationRef.getCurrentRoute()?.params ?? {};
    expect(parseListingPath(path)).toMatchObject({ page: 'search', q: term });
    expect((await getRecentSearches())[0]).toBe(term);
    const steps = await getSdkEvents('searchQuerySuggestion');
    expect(steps.map(({ data }) => [data.event_label, data.event_value ?? ''])).toEqual([[term, position]]);
    const searches = await getSdkEvents('EVENT_SEARCH');
    expect(searches.map(({ data }) => data.mo_search_string)).toEqual([term]);
    const pixels = await getReceivedRequests('1p.jpg');
    expect(pixels.map(({ url }) => JSON.parse(new URL(url).searchParams.get('data') ?? '').query)).toEqual([
      term,
    ]);
  },
);

test('the last five different searches are stored (case-sensitive), and can be removed', async () => {
  for (const term of ['jeans', 'shirt', 'dress', 'saree', 'shirt', 'to', 'kurta', 'Shirt']) {
    await addRecentSearch(term);
  }
  expect(await getRecentSearches()).toEqual(['Shirt', 'kurta', 'shirt', 'saree', 'dress']);
  await openRoute('Search', {}, Search);
  fireEvent.press(await screen.findByLabelText('Remove saree'));
  await pass(0);
  expect(await getRecentSearches()).toEqual(['Shirt', 'kurta', 'shirt', 'dress']);
  fireEvent.press(screen.getByText('Clear all'));
  expect(screen.queryByText('Recent searches')).toBeNull();
});

test('a signed-in shopper sees the products that they viewed last', async () => {
  setStoredValues({ loggedIn_access_token: issueTokens(sandboxData.shoppers[0]).access_token });
  const widgets = [{ widgetTitle: 'Recently viewed', recommendations: [{ title: 'Kurta', price: 999 }] }];
  await simulateFault({ match: 'pageType=HOME', times: 9, status: 200, body: { response: { widgets } } });
  const { store } = await openRoute('Search', {}, Search);
  await pass(1000);
  screen.getByText('Kurta');
  // A product page requests other recommendations, which replace these in the store.
  act(() => void store.dispatch(recommendationsInit()));
  screen.getByText('Kurta');
});

test("if the viewed products can't be loaded, a response for another page doesn't bring their place back", async () => {
  setStoredValues({ loggedIn_access_token: issueTokens(sandboxData.shoppers[0]).access_token });
  await simulateFault({ match: 'pageType=HOME', times: 9, status: 503 });
  const { store } = await openRoute('Search', {}, Search);
  await pass(10_000);
  expect(await getReceivedRequests('pageType=HOME')).not.toHaveLength(0);
  act(() => void store.dispatch(homeRecommendationsSuccess({})));
  expect(screen.queryByText('Recently Viewed Products')).toBeNull();
});
