/** What the shown listing is narrowed to, read from its path. */

import { FILTER_REQUEST } from '@/config/actionTypes';
import { queryPartsOf } from '@/services/navigation/links';
import {
  getQueryParamsFromRouterStateSelector,
  type ListingRouteQuery,
} from '@/services/navigation/routerState';
import { plainSlice } from '@/services/slices/plainSlice';
import type { RootState } from '@/shell/store/reducers';

/** The chosen values of each facet. */
export interface ChosenFacets {
  [facetName: string]: string[];
}

export interface FilterRecord {
  asPath: string;
  /** Empty for a category without filters. */
  q: { searched?: string; facets?: ChosenFacets };
  /** Each of these: the lower and the upper bound, or nothing. */
  range: string[];
  price: string[];
  discount: string[];
}

/** The web shop's names for facets; the search service's own names pass as they are. */
const unbxdFacetNameMap = new Map([
  ['allPromotions.en', 'allPromotions_uFilter'],
  ['badge.invisible', 'badgeInvisible_uFilter'],
  ['badge.title.en', 'badgeVisibleTitle_uFilter'],
  ['categoryFacetValue.en', 'allCategories'],
  ['color.en', 'color_uFilter'],
  ['design.en', 'design_uFilter'],
  ['fabric.en', 'fabric_uFilter'],
  ['fit.en', 'fit_uFilter'],
  ['gender.en', 'gender_uFilter'],
  ['manufacturerName.en', 'manufacturerName_uFilter'],
  ['percentageDiscount', 'discount'],
  ['sizeAll', 'sizeAll_uFilter'],
  ['sleeveLength.en', 'sleeveLength_uFilter'],
  ['type.en', 'type_uFilter'],
]);

export const getUnbxdFacetName = (name: string) => unbxdFacetNameMap.get(name) ?? name;

/** A query text is the searched term and then facet, value, facet, value, …; an even count has no term. */
export function parseListingQuery(text: string) {
  const tokens = queryPartsOf(text);
  const term = tokens.length % 2 ? tokens.shift() : '';
  const facets = new Map<string, string[]>();
  for (let i = 0; i < tokens.length; i += 2) {
    const [name = '', value = ''] = tokens.slice(i, i + 2);
    const facet = getUnbxdFacetName(name);
    facets.set(facet, [...(facets.get(facet) ?? []), value]);
  }
  return { term: term === 'undefined' ? '' : term, facets };
}

export function handleQuery({ q, page, sid = '' }: ListingRouteQuery): FilterRecord['q'] {
  if (!q && page !== 's') return {};
  const { term, facets } = parseListingQuery(
    q.replace('badge:', 'badge.code:').replace('tag:', 'tag.code:').replace('category:', 'allCategories:'),
  );
  return { searched: page === 's' ? sid : term, facets: Object.fromEntries(facets) };
}

/** What a link says beside numbers narrows nothing. */
const parseRange = (text = '') => text.split(',').filter((bound) => bound && !Number.isNaN(Number(bound)));

export const initFilter = (query: ListingRouteQuery & { asPath: string }) => ({
  type: FILTER_REQUEST.INIT,
  payload: {
    asPath: query.asPath,
    q: handleQuery(query),
    range: parseRange(query.range),
    price: parseRange(query.price),
    discount: parseRange(query.discount),
  } satisfies FilterRecord,
});

export const filterReducer = plainSlice<FilterRecord>(
  { price: [], range: [], discount: [], q: {}, asPath: '' },
  {
    [FILTER_REQUEST.INIT]: (_state, filter: FilterRecord) => filter,
    [FILTER_REQUEST.ADD]: (state, change: Partial<FilterRecord>) => ({ ...state, ...change }),
  },
);

export const getFilterData = (state: RootState) => state.filterReducer;

/** A path that names the term itself has "-" for its blanks. */
export const slugToTerm = (slug: string) => slug.replaceAll('-', ' ');
export function getSearchedTerm(state: RootState) {
  const { searched = '' } = getFilterData(state).q;
  return getQueryParamsFromRouterStateSelector(state).page === 's' ? slugToTerm(searched) : searched;
}
