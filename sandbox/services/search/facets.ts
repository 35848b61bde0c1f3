/**
 * Facets of a product list: the filters that the shopper can choose, and how many products each of them would leave.
 */
import type { ListingResponse } from '@/features/search/state/listing';
import { catalogue, findRepresentativeProduct, flattenCategory } from '../../catalogue';
import { type Filter, filterProducts, getFacetAmount, getFacetValues } from '../../catalogue/filters';
import { ALL_SIZES } from '../../catalogue/kinds';
import type { Product } from '../../catalogue/products';
import { shops } from '../../shops';

/** Facets with text values, in the order in which the app shows them: id and title. */
const TEXT_FACETS = [
  ['sizeAll_uFilter', 'Size'],
  ['color_uFilter', 'Color'],
  ['type_uFilter', 'Type'],
  ['manufacturerName_uFilter', 'Brand'],
  ['fabric_uFilter', 'Material'],
  ['badgeVisibleTitle_uFilter', 'Highlights'],
] as const;
/** Facets with a range of numbers, shown below the others: id, title and width of each range. */
const RANGE_FACETS = [
  ['price', 'Price', 500],
  ['percentageDiscount', 'Discount', 10],
] as const;

/**
 * Returns [value, count, value, count, …]. The most frequent value comes first; equally frequent ones keep their order.
 */
function countValues(values: readonly (string | number)[]) {
  const counts = new Map<string | number, number>();
  for (const value of values) counts.set(value, (counts.get(value) ?? 0) + 1);
  return [...counts].sort(([, a], [, b]) => b - a).flat();
}

/** Facet value of each category: `id#title#isHidden#imageUrl`. */
const categoryFacetValues = new Map(
  Object.values(shops).flatMap(({ concept }) =>
    catalogue[concept].departments.flatMap(flattenCategory).map((category) => {
      const { id, title } = category;
      const isHidden = false;
      const imageUrl = findRepresentativeProduct(concept, category)?.pictures[0];
      return [category, [id, title, isHidden, imageUrl].join('#')] as const;
    }),
  ),
);

/**
 * Counts the products for each facet value. A facet ignores its own filter, because the shopper can choose several of
 * its values: with "red" chosen, "blue" still shows how many blue products there are.
 */
export function createFacets(
  products: readonly Product[],
  filters: readonly Filter[],
): ListingResponse['facets'] {
  const textFacets = TEXT_FACETS.map(([facetName, displayName], index) => {
    const matches = filterProducts(products, filters, facetName);
    const allValues = matches.flatMap((product) => getFacetValues(facetName, product));
    // Sizes that are equally frequent are shown from small to large.
    const values = countValues(allValues.sort((a, b) => ALL_SIZES.indexOf(a) - ALL_SIZES.indexOf(b)));
    return { facetName, displayName, values, position: index + 1 };
  });
  const rangeFacets = RANGE_FACETS.map(([facetName, displayName, step], index) => {
    const matches = filterProducts(products, filters, facetName);
    const rangeStarts = matches.map(
      (product) => Math.floor(getFacetAmount(facetName, product) / step) * step,
    );
    const position = TEXT_FACETS.length + index + 1;
    return { facetName, displayName, values: { counts: countValues(rangeStarts) }, position };
  });
  const categories = filterProducts(products, filters).flatMap((product) => product.categories);
  const categoryFacet = {
    facetName: 'categoryFacetValue_uFilter',
    displayName: 'categoryFacetValue.en',
    values: countValues(categories.map((category) => categoryFacetValues.get(category) ?? '')),
  };
  return {
    text: {
      list: [...textFacets, categoryFacet],
      selected: textFacets.filter(({ facetName }) => filters.some(({ facet }) => facet === facetName)),
    },
    range: { list: rangeFacets },
  };
}
