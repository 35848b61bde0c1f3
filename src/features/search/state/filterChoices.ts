/**
 * Changes that shoppers make to a listing's filters. The functions return the new filters, and `buildListingPath`
 * converts these to the path of the new listing.
 */
import type { ListingFilters } from './filter';

export const getChosenValues = ({ q }: ListingFilters, facet: string) => q.facets?.[facet] ?? [];

export const setChosenValues = (
  filters: ListingFilters,
  facet: string,
  values: string[],
): ListingFilters => ({
  ...filters,
  q: { ...filters.q, facets: { ...filters.q.facets, [facet]: values } },
});

/** Chooses a value of a facet, or removes it if it was chosen. */
export function toggleFacetValue(filters: ListingFilters, facet: string, value: string) {
  const values = getChosenValues(filters, facet);
  const isChosen = values.includes(value);
  const newValues = isChosen ? values.filter((other) => other !== value) : [...values, value];
  return setChosenValues(filters, facet, newValues);
}

/** Returns the range of a discount filter in percent. The minimum 0 stands for "Less than 10%". */
export const getDiscountRange = (minDiscount: number) => (minDiscount > 0 ? [minDiscount, 100] : [0, 10]);
export const formatDiscountFilter = (minDiscount: number) =>
  minDiscount > 0 ? `${minDiscount}% and above` : 'Less than 10%';

/** Removes the filters, the sort order and the chosen subcategory. Only the search term stays. */
export const removeAllFilters = ({ asPath, q }: ListingFilters): ListingFilters => ({
  asPath,
  q: { searched: q.searched },
  price: [],
  range: [],
  discount: [],
});

/** The sort order and the chosen category. The path stores them like facets, but shoppers don't see them as filters. */
const NON_FILTER_FACETS = ['index', 'allCategories'];

export const hasFilters = ({ price, discount, q: { facets = {} } }: ListingFilters) =>
  price.length > 0 ||
  discount.length > 0 ||
  Object.keys(facets).some((facet) => !NON_FILTER_FACETS.includes(facet));

const FACETS_WITHOUT_CHIP = [...NON_FILTER_FACETS, 'badge.invisible', 'badgeInvisible_uFilter', 'categoryL1'];

/** A button above the products that shows a filter and removes it. */
export interface FilterChip {
  label: string;
  facet: string;
  /** Filters of the listing after this one is removed. */
  remainingFilters: ListingFilters;
}

export function isFacetInUse({ price, discount, q }: ListingFilters, facet: string) {
  if (facet === 'price') return price.length > 0;
  if (facet === 'percentageDiscount') return discount.length > 0;
  return !!q.facets?.[facet];
}

/** Returns a chip for each chosen price range. `price` contains the bounds of all ranges: from, to, from, to, … */
function createPriceChips(filters: ListingFilters) {
  const { price, range: sliderBounds } = filters;
  const chips: FilterChip[] = [];
  for (let index = 0; index < price.length; index += 2) {
    const [from, to] = price.slice(index, index + 2);
    if (!to) continue;
    const otherPrices = [...price.slice(0, index), ...price.slice(index + 2)];
    chips.push({
      label: `₹${from} - ₹${to}`,
      facet: 'price',
      remainingFilters: {
        ...filters,
        price: otherPrices,
        // The filters only contain the bounds of the price slider while a price is chosen.
        range: otherPrices.length ? sliderBounds : [],
      },
    });
  }
  return chips;
}

/** Returns a chip for each filter of the listing. */
export function getFilterChips(filters: ListingFilters) {
  const chips = createPriceChips(filters);
  const [minDiscount] = filters.discount;
  if (minDiscount) {
    chips.push({
      label: formatDiscountFilter(Number.parseInt(minDiscount, 10)),
      facet: 'percentageDiscount',
      remainingFilters: { ...filters, discount: [] },
    });
  }
  for (const [facet, values] of Object.entries(filters.q.facets ?? {})) {
    if (FACETS_WITHOUT_CHIP.includes(facet)) continue;
    for (const value of values.filter(Boolean)) {
      chips.push({ label: value, facet, remainingFilters: toggleFacetValue(filters, facet, value) });
    }
  }
  return chips;
}
