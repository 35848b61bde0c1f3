/** Filters for lists of products. A facet is a property to filter by, such as the colour or the price. */
import { COUPON, isCouponApplicable } from '../business/prices';
import { getDiscountPercent, isRegularProduct, type Product } from './products';

/** Functions that return a product's values for each facet. */
const FACET_VALUES = new Map<string, (product: Product) => readonly string[]>([
  ['allCategories', ({ categories }) => categories.map(({ id }) => id)],
  ['badgeVisibleTitle', ({ badge }) => (badge ? [badge] : [])],
  ['color', ({ special, drawing: [, colour] }) => (isRegularProduct({ special }) ? [colour] : [])],
  ['fabric', (product) => (isRegularProduct(product) ? [product.material] : [])],
  ['manufacturerName', ({ brand }) => [brand]],
  ['sizeAll', ({ sizes }) => sizes.filter(({ stock }) => stock).map(({ size }) => size)],
  ['type', ({ categories: [, , { title }] }) => [title]],
  ['inStock', ({ sizes }) => [sizes.some(({ stock }) => stock) ? '1' : '0']],
  ['approvalStatus', () => ['1']],
  ['allPromotions', (product) => (isCouponApplicable(product) ? [COUPON.title] : [])],
]);

/** Functions that return a product's number for each facet that is filtered by a range. */
const FACET_AMOUNTS = new Map<string, (product: Product) => number>([
  ['price', ({ price }) => price],
  ['percentageDiscount', getDiscountPercent],
]);

/** Returns the name of a facet without the suffix that the search service (`_uFilter`) or a URL (`.en`) adds. */
const toFacetName = (facet: string) => facet.replace(/(_uFilter|\.en)$/, '');

export interface Filter {
  facet: string;
  matches: (product: Product) => boolean;
}

/** Returns a product's values for a facet, such as its sizes. */
export const getFacetValues = (facet: string, product: Product) =>
  FACET_VALUES.get(toFacetName(facet))?.(product) ?? [];
/** Returns a product's number for a facet, such as its price, or NaN for an unknown facet. */
export const getFacetAmount = (facet: string, product: Product) =>
  FACET_AMOUNTS.get(facet)?.(product) ?? Number.NaN;

/** Creates a filter for products that have at least one of the values. */
export const createValueFilter = (facet: string, values: readonly string[]): Filter => ({
  facet,
  matches: (product) => getFacetValues(facet, product).some((value) => values.includes(value)),
});

/** Creates a filter for products whose price or discount is within the limits. */
export const createRangeFilter = (facet: string, min: number, max: number): Filter => ({
  facet,
  matches: (product) => {
    const amount = getFacetAmount(facet, product);
    return amount >= min && amount <= max;
  },
});

/**
 * Returns the products that match all filters, except the filters of `ignoredFacet`. The counts of a facet's values
 * ignore its own filters, because the shopper can choose several values: if they have chosen "red", "blue" still shows
 * how many products are blue.
 */
export const filterProducts = (products: readonly Product[], filters: readonly Filter[], ignoredFacet = '') =>
  products.filter((product) =>
    filters.every(({ facet, matches }) => facet === ignoredFacet || matches(product)),
  );
