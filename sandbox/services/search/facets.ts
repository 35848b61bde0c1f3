/**
 * Creates the facets of a product list. These are the filters that the shopper can choose, with the number of products
 * that each of them would leave.
 */
import type { ListingResponse } from '@/features/search/state/listing';
import { catalogue, findRepresentativeProduct, flattenCategory } from '../../catalogue';
import { type Filter, filterProducts, getFacetAmount, getFacetValues } from '../../catalogue/filters';
import { ALL_SIZES } from '../../catalogue/kinds';
import type { Product } from '../../catalogue/products';
import { shops } from '../../shops';

/** Facets with text values: each has an ID and a title. The app shows them in this order. */
const TEXT_FACETS = [
  ['sizeAll_uFilter', 'Size'],
  ['color_uFilter', 'Color'],
  ['type_uFilter', 'Type'],
  ['manufacturerName_uFilter', 'Brand'],
  ['fabric_uFilter', 'Material'],
  ['badgeVisibleTitle_uFilter', 'Highlights'],
] as const;
/**
 * Facets with ranges of numbers: each has an ID, a title and the width of its ranges. The app shows them below the
 * others.
 */
const RANGE_FACETS = [
  ['price', 'Price', 500],
  ['percentageDiscount', 'Discount', 10],
] as const;

/**
 * Counts how often each value occurs. Returns [value, count, value, count, …], with the most frequent value first.
 * Equally frequent values keep their order.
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

interface ProductList {
  products: readonly Product[];
  filters: readonly Filter[];
}

function createTextFacets({ products, filters }: ProductList) {
  return TEXT_FACETS.map(([facetName, displayName], index) => {
    const matches = filterProducts(products, filters, facetName);
    const allValues = matches.flatMap((product) => getFacetValues(facetName, product));
    // Sizes that are equally frequent are shown from small to large.
    const values = countValues(allValues.sort((a, b) => ALL_SIZES.indexOf(a) - ALL_SIZES.indexOf(b)));
    return { facetName, displayName, values, position: index + 1 };
  });
}

function createRangeFacets({ products, filters }: ProductList) {
  return RANGE_FACETS.map(([facetName, displayName, rangeWidth], index) => {
    const matches = filterProducts(products, filters, facetName);
    const rangeStarts = matches.map(
      (product) => Math.floor(getFacetAmount(facetName, product) / rangeWidth) * rangeWidth,
    );
    const position = TEXT_FACETS.length + index + 1;
    return { facetName, displayName, values: { counts: countValues(rangeStarts) }, position };
  });
}

function createCategoryFacet({ products, filters }: ProductList) {
  const categories = filterProducts(products, filters).flatMap((product) => product.categories);
  return {
    facetName: 'categoryFacetValue_uFilter',
    displayName: 'categoryFacetValue.en',
    values: countValues(categories.map((category) => categoryFacetValues.get(category) ?? '')),
  };
}

/**
 * Counts the products for each value of each facet. A facet ignores its own filter, because the shopper can choose
 * several of its values: if they have chosen "red", "blue" still shows how many blue products there are.
 */
export function createFacets(
  products: readonly Product[],
  filters: readonly Filter[],
): ListingResponse['facets'] {
  const list = { products, filters };
  const textFacets = createTextFacets(list);
  return {
    text: {
      list: [...textFacets, createCategoryFacet(list)],
      selected: textFacets.filter(({ facetName }) => filters.some(({ facet }) => facet === facetName)),
    },
    range: { list: createRangeFacets(list) },
  };
}
