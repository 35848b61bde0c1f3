/** What shoppers narrow and sort a listing by. Each choice gives the filter record of the listing that it makes. */
import type { FilterRecord } from './filter';

export const chosenValues = ({ q }: FilterRecord, facet: string) => q.facets?.[facet] ?? [];

export const withValues = (filter: FilterRecord, facet: string, values: string[]): FilterRecord => ({
  ...filter,
  q: { ...filter.q, facets: { ...filter.q.facets, [facet]: values } },
});

export function toggled(filter: FilterRecord, facet: string, value: string) {
  const chosen = chosenValues(filter, facet);
  const others = chosen.filter((one) => one !== value);
  return withValues(filter, facet, others.length < chosen.length ? others : [...chosen, value]);
}

/** The lowest band is the only one that ends before 100 percent. */
export const discountFrom = (percent: number) => (percent > 0 ? [percent, 100] : [0, 10]);
export const discountText = (percent: number) => (percent > 0 ? `${percent}% and above` : 'Less than 10%');

export const unnarrowed = ({ asPath, q }: FilterRecord): FilterRecord => ({
  asPath,
  q: { searched: q.searched },
  price: [],
  range: [],
  discount: [],
});

/** How a listing is sorted, and where in the shop it is: facets, but not the shopper's filters. */
const NOT_FILTERS = ['index', 'allCategories'];

export const isNarrowed = ({ price, discount, q: { facets = {} } }: FilterRecord) =>
  price.length > 0 ||
  discount.length > 0 ||
  Object.keys(facets).some((facet) => !NOT_FILTERS.includes(facet));

const WITHOUT_CHIP = [...NOT_FILTERS, 'badge.invisible', 'badgeInvisible_uFilter', 'categoryL1'];

export interface Chip {
  label: string;
  facet: string;
  without: FilterRecord;
}

export function isInUse({ price, discount, q }: FilterRecord, facet: string) {
  if (facet === 'price') return price.length > 0;
  if (facet === 'percentageDiscount') return discount.length > 0;
  return !!q.facets?.[facet];
}

/** All that the listing is narrowed by, each with what is left without it. */
export function chipsOf(filter: FilterRecord): Chip[] {
  const { price, range, discount, q } = filter;
  const ranges = price.flatMap((from, at) => {
    const to = price[at + 1];
    if (at % 2 || !to) return [];
    const left = price.filter((_, place) => place !== at && place !== at + 1);
    const without = { ...filter, price: left, range: left.length ? range : [] };
    return [{ label: `₹${from} - ₹${to}`, facet: 'price', without }];
  });
  const facets = Object.entries(q.facets ?? {}).filter(([facet]) => !WITHOUT_CHIP.includes(facet));
  return [
    ...ranges,
    ...(discount[0]
      ? [
          {
            label: discountText(Number.parseInt(discount[0], 10)),
            facet: 'percentageDiscount',
            without: { ...filter, discount: [] },
          },
        ]
      : []),
    ...facets.flatMap(([facet, values]) =>
      values
        .filter(Boolean)
        .map((value) => ({ label: value, facet, without: toggled(filter, facet, value) })),
    ),
  ];
}
