/** What a listing can be narrowed by, made from the search service's flat lists. */
import { createSelector } from 'reselect';
import { getReactConfigStateSelector } from '@/services/configuration/configSelectors';
import { getQueryParamsFromRouterStateSelector } from '@/services/navigation/routerState';
import { toList, toRecordList } from '@/services/records';
import type { RootState } from '@/shell/store/reducers';
import { getFilterData } from './filter';
import { type FlatCounts, getUnbxdListingPageResponse, type PriceStats } from './listing';

export interface FacetValue {
  key: string;
  /** How many products have it. */
  count: number;
}

export interface FacetRecord {
  /** As shown. */
  name: string;
  facetName: string;
  value: FacetValue[];
  /** The share of the listing that has any of the values. */
  matchRate: number;
  position: number;
}

interface ValueCounts {
  [value: string]: number;
}

/** The keys of an object: whole numbers come first and in rising order. */
const parseValueCounts = (flat?: FlatCounts): ValueCounts =>
  Object.fromEntries(
    toList(flat).flatMap((value, index, all) =>
      index % 2 ? [] : [[String(value), Number(all[index + 1] ?? 0)]],
    ),
  );

const removeUnnamedFacets = <Facet extends { facetName: string }>(list?: readonly Facet[]) =>
  toRecordList(list).filter(({ facetName }) => facetName);

/** Made before the first listing needs it, for that takes a while. */
const { compare } = new Intl.Collator();

const isNumeric = (text: string) => text.trim() !== '' && !Number.isNaN(Number(text));

const VALUE_ORDERS = new Map<string, (a: FacetValue, b: FacetValue) => number>([
  ['sizeAll_uFilter', (a, b) => b.count - a.count],
  [
    'color_uFilter',
    ({ key: a }, { key: b }) => {
      if (isNumeric(a) !== isNumeric(b)) return isNumeric(a) ? 1 : -1;
      return isNumeric(a) ? Number(a) - Number(b) : compare(a, b);
    },
  ],
]);

const getFacets = createSelector(getUnbxdListingPageResponse, ({ data }) => {
  const { text, range } = data.facets ?? {};
  const nbHits = data.response?.numberOfProducts ?? 0;
  const facets = [
    ...removeUnnamedFacets(text?.list),
    ...removeUnnamedFacets(range?.list).map((facet) => ({ ...facet, values: facet.values?.counts })),
  ];
  return facets.map(({ displayName, facetName, values, position = 0 }): FacetRecord => {
    const value = Object.entries(parseValueCounts(values)).map(([key, count]) => ({ key, count }));
    const valueCount = value.reduce((sum, { count }) => sum + count, 0);
    const order = VALUE_ORDERS.get(facetName);
    return {
      name: displayName || facetName,
      facetName,
      value: order ? value.sort(order) : value,
      matchRate: valueCount / nbHits,
      position,
    };
  });
});

const getMinMatchRate = (state: RootState) =>
  getReactConfigStateSelector(state).filters?.matchRatethreshold ?? 0.2;
const isCategoryListing = (state: RootState) => getQueryParamsFromRouterStateSelector(state).page === 'c';

/** A category offers all its facets in the shop's order, a search those that fit most of its products. */
export const getUnbxdFormattedFacetList = createSelector(
  [getFacets, getMinMatchRate, isCategoryListing],
  (facets, threshold, isCategory) =>
    isCategory
      ? [...facets].sort((a, b) => a.position - b.position)
      : facets.filter(({ matchRate }) => matchRate > threshold).sort((a, b) => b.matchRate - a.matchRate),
);

const FACETS_NEVER_INLINE = new Set([
  'Price',
  'allCategories',
  'badge.invisible',
  'badgeInvisible_uFilter',
  'categoryFacet',
  'categoryFacetValue.en',
  'categoryFacetValue_uFilter',
  'categoryL1',
  'categoryfacet',
  'index',
  'price',
]);
const MAX_INLINE_FACETS = 5;

/** Facets worth offering between the products: those not in use that leave a choice. */
export const getUnbxdFormattedInlineFacetList = createSelector(
  [getUnbxdFormattedFacetList, getFilterData],
  (facets, { q, discount }) => {
    const inUse = new Set([...Object.keys(q.facets ?? {}), ...(discount[0] ? ['percentageDiscount'] : [])]);
    return facets
      .filter(
        ({ name, facetName, value }) =>
          !name.startsWith('hide') &&
          !FACETS_NEVER_INLINE.has(facetName) &&
          !inUse.has(facetName) &&
          value.length > 1,
      )
      .slice(0, MAX_INLINE_FACETS);
  },
);

/** The categories below this listing, each packed in one text, with how many products they have. */
export const getUnbxdSubCategories = createSelector(getUnbxdListingPageResponse, ({ data }) =>
  parseValueCounts(
    removeUnnamedFacets(data.facets?.text?.list).find(({ facetName }) => facetName === 'categoryFacetValue_uFilter')
      ?.values,
  ),
);

const NO_PRICES: PriceStats = {};
export const getUnbxdPriceFacet = (state: RootState) =>
  getUnbxdListingPageResponse(state).data.stats?.price ?? NO_PRICES;

/** How many products are reduced by at least 10, 20, … 90 percent, and under 0 those reduced by less than 10. */
export const getUnbxdPercentageDiscountFacet = createSelector(getUnbxdListingPageResponse, ({ data }) => {
  const facet = removeUnnamedFacets(data.facets?.range?.list).find(({ facetName }) => facetName === 'percentageDiscount');
  const bands = new Map<number, number>();
  for (const [start, count] of Object.entries(parseValueCounts(facet?.values?.counts))) {
    const band = Math.floor(Number(start) / 10) * 10;
    bands.set(band, (bands.get(band) ?? 0) + count);
  }
  const atLeast = (lowest: number) =>
    [...bands].reduce((sum, [band, count]) => (band >= lowest && band <= 90 ? sum + count : sum), 0);
  return Object.fromEntries(
    [...bands].map(([band, count]) => [band, count > 0 && band >= 10 && band <= 90 ? atLeast(band) : count]),
  );
});
