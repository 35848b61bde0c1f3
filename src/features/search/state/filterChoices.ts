/** What shoppers narrow and sort a listing by. Each choice gives the filter record of the listing that it makes. */
import type { FilterRecord } from './filter';

export const getChosenValues = ({ q }: FilterRecord, facet: string) => q.facets?.[facet] ?? [];

export const setChosenValues = (filter: FilterRecord, facet: string, values: string[]): FilterRecord => ({
  ...filter,
  q: { ...filter.q, facets: { ...filter.q.facets, [facet]: values } },
});

export function toggleValue(filter: FilterRecord, facet: string, value: string) {
  const chosen = getChosenValues(filter, facet);
  const others = chosen.filter((one) => one !== value);
  return setChosenValues(filter, facet, others.length < chosen.length ? others : [...chosen, value]);
}

/** The lowest band is the only one that ends before 100 percent. */
export const getDiscountRange = (percent: number) => (percent > 0 ? [percent, 100] : [0, 10]);
export const formatDiscount = (percent: number) => (percent > 0 ? `${percent}% and above` : 'Less than 10%');

export const removeAllFilters = ({ asPath, q }: FilterRecord): FilterRecord => ({
  asPath,
  q: { searched: q.searched },
  price: [],
  range: [],
  discount: [],
});

/** How a listing is sorted, and where in the shop it is: facets, but not the shopper's filters. */
const NON_FILTER_FACETS = ['index', 'allCategories'];

export const hasFilters = ({ price, discount, q: { facets = {} } }: FilterRecord) =>
  price.length > 0 ||
  discount.length > 0 ||
  Object.keys(facets).some((facet) => !NON_FILTER_FACETS.includes(facet));

const FACETS_WITHOUT_CHIP = [...NON_FILTER_FACETS, 'badge.invisible', 'badgeInvisible_uFilter', 'categoryL1'];

export interface FilterChip {
  label: string;
  facet: string;
  without: FilterRecord;
}

export function isFacetInUse({ price, discount, q }: FilterRecord, facet: string) {
  if (facet === 'price') return price.length > 0;
  if (facet === 'percentageDiscount') return discount.length > 0;
  return !!q.facets?.[facet];
}

/** All that the listing is narrowed by, each with what is left without it. */
export function getFilterChips(filter: FilterRecord): FilterChip[] {
  const { price, range, discount, q } = filter;
  const ranges = price.flatMap((from, at) => {
    const to = price[at + 1];
    if (at % 2 || !to) return [];
    const left = price.filter((_, place) => place !== at && place !== at + 1);
    const without = { ...filter, price: left, range: left.length ? range : [] };
    return [{ label: `₹${from} - ₹${to}`, facet: 'price', without }];
  });
  const facets = Object.entries(q.facets ?? {}).filter(([facet]) => !FACETS_WITHOUT_CHIP.includes(facet));
  return [
    ...ranges,
    ...(discount[0]
      ? [
          {
            label: formatDiscount(Number.parseInt(discount[0], 10)),
            facet: 'percentageDiscount',
            without: { ...filter, discount: [] },
          },
        ]
      : []),
    ...facets.flatMap(([facet, values]) =>
      values
        .filter(Boolean)
        .map((value) => ({ label: value, facet, without: toggleValue(filter, facet, value) })),
    ),
  ];
}
