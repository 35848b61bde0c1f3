/** What lists of products can be narrowed by. The search service and the web shop's paths name facets alike. */
import { COUPON, takesCoupon } from '../business/prices';
import { discountOf, isGoods, type Product } from './products';

const FACET_VALUES = new Map<string, (product: Product) => readonly string[]>([
  ['allCategories', ({ categories }) => categories.map(({ id }) => id)],
  ['badgeVisibleTitle', ({ badge }) => (badge ? [badge] : [])],
  ['color', (product) => (isGoods(product) ? [product.item[1]] : [])],
  ['fabric', (product) => (isGoods(product) ? [product.material] : [])],
  ['manufacturerName', ({ brand }) => [brand]],
  ['sizeAll', ({ sizes }) => sizes.filter(({ stock }) => stock).map(({ size }) => size)],
  ['type', ({ categories: [, , { title }] }) => [title]],
  ['inStock', ({ sizes }) => [sizes.some(({ stock }) => stock) ? '1' : '0']],
  ['approvalStatus', () => ['1']],
  ['allPromotions', (product) => (takesCoupon(product) ? [COUPON.title] : [])],
]);

const FACET_AMOUNTS = new Map<string, (product: Product) => number>([
  ['price', ({ price }) => price],
  ['percentageDiscount', discountOf],
]);

/** "color_uFilter" in the search service and "color.en" in a path are the same facet. */
const toFacetName = (facet: string) => facet.replace(/(_uFilter|\.en)$/, '');

export interface Filter {
  facet: string;
  matches: (product: Product) => boolean;
}

export const valuesOf = (facet: string, product: Product) =>
  FACET_VALUES.get(toFacetName(facet))?.(product) ?? [];
export const amountOf = (facet: string, product: Product) =>
  FACET_AMOUNTS.get(facet)?.(product) ?? Number.NaN;

export const anyOf = (facet: string, values: readonly string[]): Filter => ({
  facet,
  matches: (product) => valuesOf(facet, product).some((value) => values.includes(value)),
});

export const between = (facet: string, from: number, to: number): Filter => ({
  facet,
  matches: (product) => {
    const amount = amountOf(facet, product);
    return amount >= from && amount <= to;
  },
});

/** Left out: the facet whose own filter doesn't count, for its other values can be chosen as well. */
export const narrowed = (products: readonly Product[], filters: readonly Filter[], leftOut = '') =>
  products.filter((product) =>
    filters.every(({ facet, matches: fits }) => facet === leftOut || fits(product)),
  );
