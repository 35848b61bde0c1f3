/** What the products of a listing can be narrowed by, with how many of them each choice leaves. */
import type { ListingAnswer } from '@/features/search/state/listing';
import { branch, catalogue, emblemOf } from '../../catalogue';
import { amountOf, type Filter, narrowed, valuesOf } from '../../catalogue/filters';
import { SIZES } from '../../catalogue/kinds';
import type { Product } from '../../catalogue/products';
import { shops } from '../../shops';

/** Both in the order of a category's filters. */
const TEXT_FACETS = [
  ['sizeAll_uFilter', 'Size'],
  ['color_uFilter', 'Color'],
  ['type_uFilter', 'Type'],
  ['manufacturerName_uFilter', 'Brand'],
  ['fabric_uFilter', 'Material'],
  ['badgeVisibleTitle_uFilter', 'Highlights'],
] as const;
const RANGE_FACETS = [
  ['price', 'Price', 500],
  ['percentageDiscount', 'Discount', 10],
] as const;

/** Value, count, value, count, …; the most common first, else in their order. */
function countValues(values: readonly (string | number)[]) {
  const counts = new Map<string | number, number>();
  for (const value of values) counts.set(value, (counts.get(value) ?? 0) + 1);
  return [...counts].sort(([, one], [, other]) => other - one).flat();
}

/** Each category in one text: id, title, whether it is hidden, picture. */
const categoryFacetValues = new Map(
  Object.values(shops).flatMap(({ concept }) =>
    catalogue[concept].departments.flatMap(branch).map((category) => {
      const { id, title } = category;
      return [category, [id, title, false, emblemOf(concept, category)?.pictures[0]].join('#')] as const;
    }),
  ),
);

/** A facet's own filter doesn't count for it: its other values can be chosen as well. */
export function createFacets(
  products: readonly Product[],
  filters: readonly Filter[],
): ListingAnswer['facets'] {
  const texts = TEXT_FACETS.map(([facetName, displayName], at) => {
    const offered = narrowed(products, filters, facetName);
    const all = offered.flatMap((product) => valuesOf(facetName, product));
    const values = countValues(all.sort((one, other) => SIZES.indexOf(one) - SIZES.indexOf(other)));
    return { facetName, displayName, values, position: at + 1 };
  });
  const ranges = RANGE_FACETS.map(([facetName, displayName, step], at) => {
    const offered = narrowed(products, filters, facetName);
    const starts = offered.map((product) => Math.floor(amountOf(facetName, product) / step) * step);
    const position = TEXT_FACETS.length + at + 1;
    return { facetName, displayName, values: { counts: countValues(starts) }, position };
  });
  const categories = narrowed(products, filters).flatMap((product) => product.categories);
  const category = {
    facetName: 'categoryFacetValue_uFilter',
    displayName: 'categoryFacetValue.en',
    values: countValues(categories.map((one) => categoryFacetValues.get(one) ?? '')),
  };
  return {
    text: {
      list: [...texts, category],
      selected: texts.filter(({ facetName }) => filters.some(({ facet }) => facet === facetName)),
    },
    range: { list: ranges },
  };
}
