import { toApiFailure } from '@/services/http';
import { type ListingRouteQuery, updateRouter } from '@/services/navigation/routerState';
import type { RootState } from '@/shell/store/reducers';
import { stateAfter, type Transition } from '../../../../jest/state';
import {
  getUnbxdFormattedFacetList,
  getUnbxdFormattedInlineFacetList,
  getUnbxdPercentageDiscountFacet,
} from './facets';
import { getFilterData, initFilter } from './filter';
import { hasMorePages, unbxdListingPageLoadMore, unbxdListingPageSuccess } from './listing';
import {
  chatGptGenderKeywords,
  chatGptSearchQuery,
  chatGptSelectedGender,
  chatGptUnbxdRequestSuccess,
} from './smartSearch';
import {
  getUnbxdAutoSuggestionsResponse,
  getUnbxdTopSearches,
  unbxdAutoSuggestionFailure,
  unbxdAutoSuggestionSuccess,
  unbxdTopSearchesSuccess,
} from './suggestions';

const loaded = (loadMorePage: number) =>
  unbxdListingPageSuccess({ loadMorePage, response: { products: [{ productCode: `on ${loadMorePage}` }] } });
const shownProducts = ({ unbxdListingPageReducer: { data } }: RootState) =>
  data.response?.products?.map(({ productCode }) => productCode);

const chosen = (asPath: string) => initFilter({ page: 'search', q: '', p: 0, asPath });

const suggestions = unbxdAutoSuggestionSuccess({
  response: {
    products: [
      { doctype: 'KEYWORD_SUGGESTION', autosuggest: 'shirts' },
      { doctype: 'POPULAR_PRODUCTS', autosuggest: 'Blue shirt' },
    ],
  },
});
const topSearches = unbxdTopSearchesSuccess({
  response: { products: [{ doctype: 'TOP_SEARCH_QUERIES', autosuggest: 'shoes' }] },
});

const question = (uniqueId: number) => chatGptSearchQuery({ searchedQuery: 'for a wedding', uniqueId });
const results = [{ keyword: 'silk saree', category: 'Women', productData: [] }];

test.each<Transition>([
  [
    'the pages of a listing add up',
    [loaded(0), loaded(1), loaded(2)],
    shownProducts,
    ['on 0', 'on 1', 'on 2'],
  ],
  [
    'a page of a listing that comes again adds nothing',
    [loaded(0), loaded(1), loaded(1)],
    shownProducts,
    ['on 0', 'on 1'],
  ],
  [
    'an earlier page starts the listing anew',
    [loaded(0), loaded(1), loaded(2), loaded(1)],
    shownProducts,
    ['on 1'],
  ],
  [
    'the first page starts the listing anew',
    [loaded(0), loaded(1), loaded(2), loaded(0)],
    shownProducts,
    ['on 0'],
  ],
  [
    'more products are no longer on their way once they are there',
    [loaded(0), unbxdListingPageLoadMore(), loaded(1)],
    (state) => state.unbxdListingPageReducer.fetchingMore,
    false,
  ],
  [
    'nothing more comes below products that another choice will replace',
    [unbxdListingPageSuccess({ asPath: '/old', response: { numberOfProducts: 99 } }), chosen('/new')],
    hasMorePages,
    false,
  ],
  [
    'completions and popular searches come one by one',
    [suggestions, topSearches],
    (state) => [getUnbxdAutoSuggestionsResponse(state), getUnbxdTopSearches(state)],
    [[{ query: 'shirts' }], [{ query: 'shoes' }]],
  ],
  [
    'completions and popular searches go together',
    [suggestions, topSearches, unbxdAutoSuggestionFailure(toApiFailure(new Error()))],
    (state) => [getUnbxdAutoSuggestionsResponse(state), getUnbxdTopSearches(state)],
    [[], []],
  ],
  [
    'each question keeps its own groups and results, and the group chosen last serves the next',
    [
      question(0),
      chatGptGenderKeywords({ genderGroups: ['Men', 'Women'], searchedQuery: 'for a wedding', uniqueId: 0 }),
      chatGptSelectedGender({ selectedGender: 'Women', uniqueId: 0 }),
      question(1),
      chatGptUnbxdRequestSuccess({ results, uniqueId: 1 }),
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
])('%s', (_, actions, look, expected) => {
  expect(look(stateAfter(...actions))).toEqual(expected);
});

const route = (query: Partial<ListingRouteQuery>) => ({
  page: 'search' as const,
  q: '',
  p: 0,
  ...query,
});

test.each<[string, Partial<ListingRouteQuery>, object]>([
  ['a category without filters', { page: 'c', cid: 'women-tops' }, {}],
  ['a term in the path', { page: 's', sid: 'red-shirts' }, { searched: 'red-shirts', facets: {} }],
  [
    'a term with facets in the names of the web shop',
    { q: 'shirt:color.en:Red:color.en:Blue:index:price' },
    { searched: 'shirt', facets: { color_uFilter: ['Red', 'Blue'], index: ['price'] } },
  ],
  ['facets alone', { q: 'color.en:Red' }, { searched: '', facets: { color_uFilter: ['Red'] } }],
  [
    'short names, of which only the first is meant',
    { q: 'badge:new:badge:sale' },
    { searched: '', facets: { 'badge.code': ['new'], badge: ['sale'] } },
  ],
  [
    'names that mean something to the language',
    { q: ':__proto__:a:constructor:b' },
    {
      searched: '',
      facets: Object.fromEntries([
        ['__proto__', ['a']],
        ['constructor', ['b']],
      ]),
    },
  ],
])('reads %s', (_, query, expected) => {
  const state = stateAfter(initFilter({ ...route(query), asPath: '/in/en/search' }));
  expect(getFilterData(state).q).toEqual(expected);
});

describe('facets', () => {
  const text = (facetName: string, position: number, ...values: (string | number)[]) => ({
    facetName,
    displayName: facetName,
    position,
    values,
  });
  const listing = unbxdListingPageSuccess({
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

  test('a search offers those that many of its products have, a category all in its own order', () => {
    expect(names(getUnbxdFormattedFacetList(stateAfter(listing, on('search'))))).toEqual([
      'sizeAll_uFilter',
      'percentageDiscount',
      'color_uFilter',
    ]);
    expect(names(getUnbxdFormattedFacetList(stateAfter(listing, on('c'))))).toEqual([
      'fit_uFilter',
      'color_uFilter',
      'sizeAll_uFilter',
      'percentageDiscount',
    ]);
  });

  test('sizes stand by how many products have them, colours by name with numbers last', () => {
    const [sizes, , colors] = getUnbxdFormattedFacetList(stateAfter(listing, on('search')));
    expect(sizes?.value.map(({ key }) => key)).toEqual(['S', 'L', 'M']);
    expect(colors?.value.map(({ key }) => key)).toEqual(['Blue', 'Red', '2', '12']);
  });

  test('between the products stand only those not in use that leave a choice', () => {
    const filter = initFilter({ ...route({ q: 'a:color.en:Red', discount: '20,100' }), asPath: '/' });
    expect(names(getUnbxdFormattedInlineFacetList(stateAfter(listing, on('c'), filter)))).toEqual([
      'sizeAll_uFilter',
    ]);
  });

  test('a discount counts the products reduced by at least that much', () => {
    expect(getUnbxdPercentageDiscountFacet(stateAfter(listing))).toEqual({ 0: 5, 10: 8, 20: 4, 40: 1 });
  });
});
