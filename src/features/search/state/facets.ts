/**
 * Facets are properties of products, such as colour and size, by which shoppers can filter a listing. The search
 * service returns them with the products.
 */
import { createSelector } from 'reselect';
import { getConfiguration } from '@/services/configuration/configSelectors';
import { getListingQuery } from '@/services/navigation/routerState';
import { toList, toRecordList } from '@/services/records';
import type { RootState } from '@/shell/store/reducers';
import { getFilterData } from './filter';
import { type FlatCounts, getListingPageResponse, type PriceStats } from './listing';

export interface FacetValue {
  key: string;
  /** Number of products with this value. */
  count: number;
}

export interface FacetRecord {
  /** Name in the response. `getFacetLabel` turns it into the label that shoppers see. */
  name: string;
  /** Id of the facet in the search service. */
  facetName: string;
  value: FacetValue[];
  /** Share of the listing's products that have one of the values. Above 1 if products have several values. */
  matchRate: number;
  position: number;
}

interface ValueCounts {
  [value: string]: number;
}

/**
 * Converts the list "value, count, value, count, …" to an object with the counts. This sorts discounts, because
 * JavaScript keeps object keys that are whole numbers in ascending order.
 */
function parseValueCounts(flatCounts?: FlatCounts): ValueCounts {
  const list = toList(flatCounts);
  const entries: [value: string, count: number][] = [];
  for (let index = 0; index < list.length; index += 2) {
    entries.push([String(list[index]), Number(list[index + 1] ?? 0)]);
  }
  return Object.fromEntries(entries);
}

const removeUnnamedFacets = <Facet extends { facetName: string }>(list?: readonly Facet[]) =>
  toRecordList(list).filter(({ facetName }) => facetName);

/** Compares names alphabetically. It is created in advance, because this is slow and would delay the first listing. */
const { compare: compareNames } = new Intl.Collator();

const isNumeric = (text: string) => text.trim() !== '' && !Number.isNaN(Number(text));

const compareByCountDescending = (a: FacetValue, b: FacetValue) => b.count - a.count;

/** Sorts colours by name. Colours whose name is a number come last, in ascending order. */
function compareColors({ key: a }: FacetValue, { key: b }: FacetValue) {
  if (isNumeric(a) && isNumeric(b)) return Number(a) - Number(b);
  if (isNumeric(a)) return 1;
  if (isNumeric(b)) return -1;
  return compareNames(a, b);
}

/** Sort orders for the values of some facets. The values of other facets aren't sorted. */
const VALUE_ORDERS = new Map([
  ['sizeAll_uFilter', compareByCountDescending],
  ['color_uFilter', compareColors],
]);

const getFacets = createSelector(getListingPageResponse, ({ data }) => {
  const { text, range } = data.facets ?? {};
  const productCount = data.response?.numberOfProducts ?? 0;
  const facets = [
    ...removeUnnamedFacets(text?.list),
    ...removeUnnamedFacets(range?.list).map((facet) => ({ ...facet, values: facet.values?.counts })),
  ];
  return facets.map(({ displayName, facetName, values: flatCounts, position = 0 }): FacetRecord => {
    const values = Object.entries(parseValueCounts(flatCounts)).map(([key, count]) => ({ key, count }));
    const matchCount = values.reduce((sum, { count }) => sum + count, 0);
    const compareValues = VALUE_ORDERS.get(facetName);
    return {
      name: displayName || facetName,
      facetName,
      value: compareValues ? values.sort(compareValues) : values,
      matchRate: matchCount / productCount,
      position,
    };
  });
});

/** Returns the `matchRate` that a facet must exceed to be offered in a search. */
const getMinFacetMatchRate = (state: RootState) => getConfiguration(state).filters?.matchRatethreshold ?? 0.2;
const isCategoryListing = (state: RootState) => getListingQuery(state).page === 'c';

/**
 * Facets that the filter dialog offers. In a category, these are all facets, in the shop's order. In a search, only the
 * facets that fit enough products are offered, the most common ones first.
 */
export const getFilterFacets = createSelector(
  [getFacets, getMinFacetMatchRate, isCategoryListing],
  (facets, minMatchRate, isCategory) =>
    isCategory
      ? [...facets].sort((a, b) => a.position - b.position)
      : facets.filter(({ matchRate }) => matchRate > minMatchRate).sort((a, b) => b.matchRate - a.matchRate),
);

const FACETS_WITHOUT_QUICK_FILTER = new Set([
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
const MAX_QUICK_FILTERS = 5;

/** Facets that the quick filters offer: those that aren't in use yet and have at least two values. */
export const getQuickFilterFacets = createSelector(
  [getFilterFacets, getFilterData],
  (facets, { q, discount }) => {
    const facetsInUse = new Set(Object.keys(q.facets ?? {}));
    if (discount[0]) facetsInUse.add('percentageDiscount');
    return facets
      .filter(({ name, facetName, value }) => {
        // Shops hide a facet by beginning its name with "hide".
        const isAllowed = !name.startsWith('hide') && !FACETS_WITHOUT_QUICK_FILTER.has(facetName);
        return isAllowed && !facetsInUse.has(facetName) && value.length > 1;
      })
      .slice(0, MAX_QUICK_FILTERS);
  },
);

/**
 * Product counts of the listing's subcategories. Each key is a text with all data of a subcategory, which
 * `getSubcategories` parses.
 */
export const getSubcategoryCounts = createSelector(getListingPageResponse, ({ data }) => {
  const facets = removeUnnamedFacets(data.facets?.text?.list);
  return parseValueCounts(facets.find(({ facetName }) => facetName === 'categoryFacetValue_uFilter')?.values);
});

const NO_PRICES: PriceStats = {};
export const getListingPriceRange = (state: RootState) =>
  getListingPageResponse(state).data.stats?.price ?? NO_PRICES;

/**
 * Product counts of the discount filters. The keys 10, 20, … 90 stand for "this discount and above", and the key 0
 * stands for "less than 10 percent".
 */
export const getDiscountCounts = createSelector(getListingPageResponse, ({ data }) => {
  const facets = removeUnnamedFacets(data.facets?.range?.list);
  const discountFacet = facets.find(({ facetName }) => facetName === 'percentageDiscount');

  /** Product counts by discount, rounded down to a multiple of 10. */
  const counts = new Map<number, number>();
  for (const [discount, count] of Object.entries(parseValueCounts(discountFacet?.values?.counts))) {
    const roundedDiscount = Math.floor(Number(discount) / 10) * 10;
    counts.set(roundedDiscount, (counts.get(roundedDiscount) ?? 0) + count);
  }

  const countProductsFrom = (minDiscount: number) => {
    const includedCounts = [...counts].filter(([discount]) => discount >= minDiscount && discount <= 90);
    return includedCounts.reduce((sum, [, count]) => sum + count, 0);
  };
  return Object.fromEntries(
    [...counts].map(([discount, count]) => {
      const includesHigherDiscounts = count > 0 && discount >= 10 && discount <= 90;
      return [discount, includesHigherDiscounts ? countProductsFrom(discount) : count];
    }),
  );
});

/** Names under which the web shop uses this code. */
export {
  getDiscountCounts as getUnbxdPercentageDiscountFacet,
  getFilterFacets as getUnbxdFormattedFacetList,
  getListingPriceRange as getUnbxdPriceFacet,
  getQuickFilterFacets as getUnbxdFormattedInlineFacetList,
  getSubcategoryCounts as getUnbxdSubCategories,
};
