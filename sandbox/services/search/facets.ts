/**
 * Creates the facets of a list of products. A facet is a property to filter by, such as the colour. It contains the
 * values that the shopper can choose, and how many products have each value.
 */
import type { ListingResponse } from '@/features/search/state/listing';
import { catalogue, findRepresentativeProduct, flattenCategory } from '../../catalogue';
import { type Filter, filterProducts, getFacetAmount, getFacetValues } from '../../catalogue/filters';
import { ALL_SIZES } from '../../catalogue/kinds';
import type { Product } from '../../catalogue/products';
import { shops } from '../../shops';

/** ID and title of each facet with text values, in the order in which the app shows them. */
const TEXT_FACETS = [
  ['sizeAll_uFilter', 'Size'],
  ['color_uFilter', 'Color'],
  ['type_uFilter', 'Type'],
  ['manufacturerName_uFilter', 'Brand'],
  ['fabric_uFilter', 'Material'],
  ['badgeVisibleTitle_uFilter', 'Highlights'],
] as const;
/**
 * ID, title and width of the ranges of each facet whose values are ranges of numbers. The app shows these facets below
 * the others.
 */
const RANGE_FACETS = [
  ['price', 'Price', 500],
  ['percentageDiscount', 'Discount', 10],
] as const;

/**
 * Counts how often each value occurs. Returns a list of the form [value, count, value, count, …]. The most frequent
 * value comes first. Equally frequent values keep their order.
 */
function listAlternatingValuesAndCounts(values: readonly (string | number)[]) {
  const counts = new Map<string | number, number>();
  for (const value of values) counts.set(value, (counts.get(value) ?? 0) + 1);
  return [...counts].sort(([, countA], [, countB]) => countB - countA).flat();
}

/** Text that stands for each category in its facet. It has the form `id#title#isHidden#imageUrl`. */
const categoryFacetValues = new Map(
  Object.values(shops).flatMap(({ concept }) =>
    catalogue[concept].departments.flatMap(flattenCategory).map((category) => {
      const { id, title } = category;
      const isHidden = false;
      const imageUrl = findRepresentativeProduct(concept, category)?.imageUrls[0];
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
    // Sort sizes from small to large, because equally frequent values keep their order.
    const values = listAlternatingValuesAndCounts(
      allValues.sort((a, b) => ALL_SIZES.indexOf(a) - ALL_SIZES.indexOf(b)),
    );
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
    return {
      facetName,
      displayName,
      values: { counts: listAlternatingValuesAndCounts(rangeStarts) },
      position,
    };
  });
}

function createCategoryFacet({ products, filters }: ProductList) {
  const categories = filterProducts(products, filters).flatMap((product) => product.categories);
  return {
    facetName: 'categoryFacetValue_uFilter',
    displayName: 'categoryFacetValue.en',
    values: listAlternatingValuesAndCounts(
      categories.map((category) => categoryFacetValues.get(category) ?? ''),
    ),
  };
}

/** Creates the facets for the products that match the filters. */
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
