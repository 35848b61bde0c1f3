/** Filters of the current listing, read from its path. */

import { FILTER_REQUEST } from '@/config/actionTypes';
import { splitAtColons } from '@/services/navigation/links';
import { getListingQuery, type ListingRouteQuery } from '@/services/navigation/routerState';
import { createSlice } from '@/services/slices/plainSlice';
import type { RootState } from '@/shell/store/reducers';

/** Chosen values by facet name. */
export interface ChosenFacets {
  [facetName: string]: string[];
}

export interface ListingFilters {
  /** Path of the listing. */
  asPath: string;
  /** Search term and chosen facets. Empty for a category without filters. */
  q: { searched?: string; facets?: ChosenFacets };
  /**
   * Bounds of the price slider: the lowest and highest price before the listing was filtered by price. Empty if no price
   * was chosen.
   */
  range: string[];
  /** Chosen price range, such as `['100', '900']`, or empty. A link may contain several ranges, one after the other. */
  price: string[];
  /** Chosen range of discounts in percent, such as `['10', '100']`, or empty. */
  discount: string[];
}

/** The search service's names for facets that the web shop calls differently. */
const searchServiceFacetNames = new Map([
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

export const toSearchServiceFacetName = (name: string) => searchServiceFacetNames.get(name) ?? name;

/**
 * Parses the `q` parameter of a listing's path, such as "shirt:color.en:Red:fit.en:Slim": a search term, followed by
 * facets and their values. If the number of parts is even, there is no search term.
 */
export function parseListingQuery(query: string) {
  const parts = splitAtColons(query);
  const hasTerm = parts.length % 2 === 1;
  const term = hasTerm ? parts.shift() : '';
  const facets = new Map<string, string[]>();
  for (let i = 0; i < parts.length; i += 2) {
    const [name = '', value = ''] = parts.slice(i, i + 2);
    const facet = toSearchServiceFacetName(name);
    facets.set(facet, [...(facets.get(facet) ?? []), value]);
  }
  // Some links contain the text "undefined" instead of a search term.
  return { term: term === 'undefined' ? '' : term, facets };
}

/** Returns the search term and the chosen facets of a listing's path. */
export function parseTermAndFacets({ q, page, sid = '' }: ListingRouteQuery): ListingFilters['q'] {
  const isTermInPath = page === 's';
  if (!q && !isTermInPath) return {};
  // Links may contain short names of these facets.
  const { term, facets } = parseListingQuery(
    q.replace('badge:', 'badge.code:').replace('tag:', 'tag.code:').replace('category:', 'allCategories:'),
  );
  return { searched: isTermInPath ? sid : term, facets: Object.fromEntries(facets) };
}

/** Splits a range such as "100,900". Skips everything that isn't a number, because links may contain anything. */
const parseRange = (range = '') => range.split(',').filter((bound) => bound && !Number.isNaN(Number(bound)));

/** Stores the filters of the listing at this path. */
export function initFilter(query: ListingRouteQuery & { asPath: string }) {
  const termAndFacets = parseTermAndFacets(query);
  const filters: ListingFilters = {
    asPath: query.asPath,
    q: termAndFacets,
    range: parseRange(query.range),
    price: parseRange(query.price),
    discount: parseRange(query.discount),
  };
  return { type: FILTER_REQUEST.INIT, payload: filters };
}

export const filterReducer = createSlice<ListingFilters>(
  { price: [], range: [], discount: [], q: {}, asPath: '' },
  {
    [FILTER_REQUEST.INIT]: (_state, filters: ListingFilters) => filters,
    [FILTER_REQUEST.ADD]: (state, change: Partial<ListingFilters>) => ({ ...state, ...change }),
  },
);

export const getFilterData = (state: RootState) => state.filterReducer;

/** Converts a search term from a path to normal text. In paths, "-" replaces the spaces. */
export const slugToTerm = (slug: string) => slug.replaceAll('-', ' ');

/** Returns the search term as the shopper sees it. */
export function getSearchedTerm(state: RootState) {
  const { searched = '' } = getFilterData(state).q;
  const isTermInPath = getListingQuery(state).page === 's';
  return isTermInPath ? slugToTerm(searched) : searched;
}

/** Names under which the web shop uses this code. */
export { parseTermAndFacets as handleQuery, toSearchServiceFacetName as getUnbxdFacetName };
