import { toApiFailure } from '@/services/http';
import { type ListingRouteQuery, updateRouter } from '@/services/navigation/routerState';
import type { RootState } from '@/shell/store/reducers';
import { getStateAfter, type Transition } from '../../../../jest/state';
import { getDiscountCounts, getFilterFacets, getQuickFilterFacets } from './facets';
import { getFilterData, initFilter } from './filter';
import { canLoadMore, listingPageSuccess, markListingFetchingMore } from './listing';
import {
  addSmartSearchQuestion,
  selectGenderGroup,
  setGenderGroups,
  smartSearchResultsSuccess,
} from './smartSearch';
import {
  getSearchSuggestions,
  getTopSearches,
  searchSuggestionsFailure,
  searchSuggestionsSuccess,
  topSearchesSuccess,
} from './suggestions';

const loadPage = (loadMorePage: number) =>
  listingPageSuccess({
    loadMorePage,
    response: { products: [{ productCode: `page ${loadMorePage}` }] },
  });
const getProductCodes = ({ unbxdListingPageReducer: { data } }: RootState) =>
  data.response?.products?.map(({ productCode }) => productCode);

const openListing = (asPath: string) => initFilter({ page: 'search', q: '', p: 0, asPath });

const suggestions = searchSuggestionsSuccess({
  response: {
    products: [
      { doctype: 'KEYWORD_SUGGESTION', autosuggest: 'shirts' },
      { doctype: 'POPULAR_PRODUCTS', autosuggest: 'Blue shirt' },
    ],
  },
});
const topSearches = topSearchesSuccess({
  response: { products: [{ doctype: 'TOP_SEARCH_QUERIES', autosuggest: 'shoes' }] },
});

const askQuestion = (uniqueId: number) =>
  addSmartSearchQuestion({ searchedQuery: 'for a wedding', uniqueId });
const results = [{ keyword: 'silk saree', category: 'Women', productData: [] }];

test.each<Transition>([
  [
    'a listing contains the products of all loaded pages',
    [loadPage(0), loadPage(1), loadPage(2)],
    getProductCodes,
    ['page 0', 'page 1', 'page 2'],
  ],
  [
    'a page that is loaded twice adds its products only once',
    [loadPage(0), loadPage(1), loadPage(1)],
    getProductCodes,
    ['page 0', 'page 1'],
  ],
  [
    'loading an earlier page starts a new list',
    [loadPage(0), loadPage(1), loadPage(2), loadPage(1)],
    getProductCodes,
    ['page 1'],
  ],
  [
    'loading the first page starts a new list',
    [loadPage(0), loadPage(1), loadPage(2), loadPage(0)],
    getProductCodes,
    ['page 0'],
  ],
  [
    'when the next page has arrived, the listing stops loading more',
    [loadPage(0), markListingFetchingMore(), loadPage(1)],
    (state) => state.unbxdListingPageReducer.fetchingMore,
    false,
  ],
  [
    'no more products are loaded while the list still belongs to the previous filters',
    [listingPageSuccess({ asPath: '/old', response: { numberOfProducts: 99 } }), openListing('/new')],
    canLoadMore,
    false,
  ],
  [
    'suggestions and popular searches are stored separately',
    [suggestions, topSearches],
    (state) => [getSearchSuggestions(state), getTopSearches(state)],
    [[{ query: 'shirts' }], [{ query: 'shoes' }]],
  ],
  [
    'a failed request removes both suggestions and popular searches',
    [suggestions, topSearches, searchSuggestionsFailure(toApiFailure(new Error()))],
    (state) => [getSearchSuggestions(state), getTopSearches(state)],
    [[], []],
  ],
  [
    'each smart search question has its own results, but the next one reuses the chosen group',
    [
      askQuestion(0),
      setGenderGroups({ genderGroups: ['Men', 'Women'], searchedQuery: 'for a wedding', uniqueId: 0 }),
      selectGenderGroup({ selectedGender: 'Women', uniqueId: 0 }),
      askQuestion(1),
      smartSearchResultsSuccess({ results, uniqueId: 1 }),
    ],
    (state) => state.chatGptUnbxdReducer,
    {
      data: {
        response: [
          {
            searchedQuery: 'for a wedding',
            uniqueId: 0,
            genderGroups: ['Men', 'Women'],
            selectedGender: 'Women',
          },
          { searchedQuery: 'for a wedding', uniqueId: 1, results },
        ],
      },
      globalSelectedGender: 'Women',
      fetching: false,
      fetched: true,
      error: false,
    },
  ],
])('%s', (_, actions, select, expected) => {
  expect(select(getStateAfter(...actions))).toEqual(expected);
});

const route = (query: Partial<ListingRouteQuery>) => ({
  page: 'search' as const,
  q: '',
  p: 0,
  ...query,
});

const QUERIES: [what: string, query: Partial<ListingRouteQuery>, filter: object][] = [
  ['a category without filters', { page: 'c', cid: 'women-tops' }, {}],
  ['a search term in the path', { page: 's', sid: 'red-shirts' }, { searched: 'red-shirts', facets: {} }],
  [
    "a search term with facets that have the web shop's names",
    { q: 'shirt:color.en:Red:color.en:Blue:index:price' },
    { searched: 'shirt', facets: { color_uFilter: ['Red', 'Blue'], index: ['price'] } },
  ],
  [
    'facets without a search term',
    { q: 'color.en:Red' },
    { searched: '', facets: { color_uFilter: ['Red'] } },
  ],
  [
    'short facet names, but only the first one is replaced by its full name',
    { q: 'badge:new:badge:sale' },
    { searched: '', facets: { 'badge.code': ['new'], badge: ['sale'] } },
  ],
  [
    'facets that are named like properties of JavaScript objects',
    { q: ':__proto__:a:constructor:b' },
    {
      searched: '',
      facets: Object.fromEntries([
        ['__proto__', ['a']],
        ['constructor', ['b']],
      ]),
    },
  ],
];
test.each(QUERIES)('the filters of a listing are read from %s', (_, query, filter) => {
  const state = getStateAfter(initFilter({ ...route(query), asPath: '/in/en/search' }));
  expect(getFilterData(state).q).toEqual(filter);
});

describe('facets', () => {
  const text = (facetName: string, position: number, ...values: (string | number)[]) => ({
    facetName,
    displayName: facetName,
    position,
    values,
  });
  const listing = listingPageSuccess({
    response: { numberOfProducts: 10 },
    facets: {
      text: {
        list: [
          text('sizeAll_uFilter', 3, 'M', 3, 'S', 9, 'L', 5),
          text('color_uFilter', 2, 'Red', 2, '12', 2, 'Blue', 2, '2', 2),
          text('fit_uFilter', 1, 'Slim', 1),
        ],
      },
      range: {
        list: [
          {
            facetName: 'percentageDiscount',
            displayName: 'Discount',
            position: 4,
            values: { counts: ['0', 5, '10', 4, '15', 0, '20', 3, '40', 1] },
          },
        ],
      },
    },
  });
  const on = (page: 'c' | 'search') => updateRouter({ asPath: '/', query: route({ page }) });
  const names = (facets: { facetName: string }[]) => facets.map(({ facetName }) => facetName);

  test('a search offers only common facets, a category offers all of them in its own order', () => {
    expect(names(getFilterFacets(getStateAfter(listing, on('search'))))).toEqual([
      'sizeAll_uFilter',
      'percentageDiscount',
      'color_uFilter',
    ]);
    expect(names(getFilterFacets(getStateAfter(listing, on('c'))))).toEqual([
      'fit_uFilter',
      'color_uFilter',
      'sizeAll_uFilter',
      'percentageDiscount',
    ]);
  });

  test('sizes are sorted by product count, colours by name with numbers last', () => {
    const [sizes, , colors] = getFilterFacets(getStateAfter(listing, on('search')));
    expect(sizes?.value.map(({ key }) => key)).toEqual(['S', 'L', 'M']);
    expect(colors?.value.map(({ key }) => key)).toEqual(['Blue', 'Red', '2', '12']);
  });

  test('the quick filters leave out facets that are in use or have a single value', () => {
    const filter = initFilter({ ...route({ q: 'a:color.en:Red', discount: '20,100' }), asPath: '/' });
    expect(names(getQuickFilterFacets(getStateAfter(listing, on('c'), filter)))).toEqual(['sizeAll_uFilter']);
  });

  test('each discount filter counts the products that are reduced by at least that much', () => {
    expect(getDiscountCounts(getStateAfter(listing))).toEqual({ 0: 5, 10: 8, 20: 4, 40: 1 });
  });
});
