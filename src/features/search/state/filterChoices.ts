/**
 * Changes that shoppers make to a listing's filters. The functions return the new filters, and `formAsPath` converts
 * these to the path of the new listing.
 */
import type { FilterRecord } from './filter';

export const getChosenValues = ({ q }: FilterRecord, facet: string) => q.facets?.[facet] ?? [];

export const setChosenValues = (filter: FilterRecord, facet: string, values: string[]): FilterRecord => ({
  ...filter,
  q: { ...filter.q, facets: { ...filter.q.facets, [facet]: values } },
});

/** Chooses a value of a facet, or removes it if it was chosen. */
export function toggleValue(filter: FilterRecord, facet: string, value: string) {
  const values = getChosenValues(filter, facet);
  const isChosen = values.includes(value);
  const newValues = isChosen ? values.filter((other) => other !== value) : [...values, value];
  return setChosenValues(filter, facet, newValues);
}

/** Returns the range of a discount filter in percent. Only the lowest filter, "Less than 10%", ends before 100. */
export const getDiscountRange = (percent: number) => (percent > 0 ? [percent, 100] : [0, 10]);
export const formatDiscount = (percent: number) => (percent > 0 ? `${percent}% and above` : 'Less than 10%');

/** Removes the filters, the sort order and the chosen subcategory. Only the search term stays. */
export const removeAllFilters = ({ asPath, q }: FilterRecord): FilterRecord => ({
  asPath,
  q: { searched: q.searched },
  price: [],
  range: [],
  discount: [],
});

/** The sort order and the chosen category. The path stores them like facets, but shoppers don't see them as filters. */
const NON_FILTER_FACETS = ['index', 'allCategories'];

export const hasFilters = ({ price, discount, q: { facets = {} } }: FilterRecord) =>
  price.length > 0 ||
  discount.length > 0 ||
  Object.keys(facets).some((facet) => !NON_FILTER_FACETS.includes(facet));

const FACETS_WITHOUT_CHIP = [...NON_FILTER_FACETS, 'badge.invisible', 'badgeInvisible_uFilter', 'categoryL1'];

/** A button above the products that shows a filter and removes it. */
export interface FilterChip {
  label: string;
  facet: string;
  /** Filters of the listing after this one is removed. */
  remainingFilters: FilterRecord;
}

export function isFacetInUse({ price, discount, q }: FilterRecord, facet: string) {
  if (facet === 'price') return price.length > 0;
  if (facet === 'percentageDiscount') return discount.length > 0;
  return !!q.facets?.[facet];
}

/** Returns a chip for each chosen price range. `price` contains the bounds of all ranges: from, to, from, to, … */
function createPriceChips(filter: FilterRecord) {
  const { price, range } = filter;
  const chips: FilterChip[] = [];
  for (let index = 0; index < price.length; index += 2) {
    const [from, to] = price.slice(index, index + 2);
    if (!to) continue;
    const otherPrices = [...price.slice(0, index), ...price.slice(index + 2)];
    chips.push({
      label: `₹${from} - ₹${to}`,
      facet: 'price',
      remainingFilters: { ...filter, price: otherPrices, range: otherPrices.length ? range : [] },
    });
  }
  return chips;
}

/** Returns a chip for each filter of the listing. */
export function getFilterChips(filter: FilterRecord) {
  const chips = createPriceChips(filter);
  const [minDiscount] = filter.discount;
  if (minDiscount) {
    chips.push({
      label: formatDiscount(Number.parseInt(minDiscount, 10)),
      facet: 'percentageDiscount',
      remainingFilters: { ...filter, discount: [] },
    });
  }
  for (const [facet, values] of Object.entries(filter.q.facets ?? {})) {
    if (FACETS_WITHOUT_CHIP.includes(facet)) continue;
    for (const value of values.filter(Boolean)) {
      chips.push({ label: value, facet, remainingFilters: toggleValue(filter, facet, value) });
    }
  }
  return chips;
}
