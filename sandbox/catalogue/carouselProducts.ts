/**
 * Chooses the products for the carousels of a page. The backend sends some of the carousels, and the search service
 * sends the others. Both use these functions, so that no product appears in two carousels.
 */
import type { ConceptKey } from '@/config/settings';
import { getProductsIn, keepOnePerStyle } from '.';
import { campaigns } from './campaigns';
import { findProductsByBrand } from './generatedCampaigns';
import type { Category, Product } from './products';

/**
 * Chooses the products of several carousels. Each carousel gets the first of its candidates, in one colour only. Leaves
 * out products that are in an earlier carousel or among `shownProducts`.
 */
export function fillCarousels(
  candidatesByCarousel: readonly (readonly Product[])[],
  maxLength: number,
  shownProducts: readonly Product[] = [],
): Product[][] {
  const shownStyles = new Set(shownProducts.map(({ style }) => style));
  return candidatesByCarousel.map((candidates) => {
    const newProducts = candidates.filter(({ style }) => !shownStyles.has(style));
    const chosenProducts = keepOnePerStyle(newProducts).slice(0, maxLength);
    for (const { style } of chosenProducts) shownStyles.add(style);
    return chosenProducts;
  });
}

/** A carousel with fewer products would look like a mistake. */
const MIN_PRODUCTS = 3;

/**
 * Chooses about the same number of products for each carousel, between four and ten. If only one or two products are
 * left for a carousel, it stays empty. The first carousel is shown anyway.
 */
function fillCarouselsEvenly(candidatesByCarousel: readonly (readonly Product[])[]) {
  const styleCount = new Set(candidatesByCarousel.flat().map(({ style }) => style)).size;
  const productsPerCarousel = Math.floor(styleCount / candidatesByCarousel.length);
  const maxLength = Math.min(10, Math.max(4, productsPerCarousel));
  return fillCarousels(candidatesByCarousel, maxLength).map((products, index) => {
    const isTooShort = index > 0 && products.length < MIN_PRODUCTS;
    return isTooShort ? [] : products;
  });
}

export const getDiscountedProducts = (products: readonly Product[]) =>
  products.filter(({ price, wasPrice }) => price < wasPrice);

export function chooseDepartmentProducts(concept: ConceptKey, department: Category) {
  const products = getProductsIn(concept, department);
  const productsByCategory = department.children.map((category) => getProductsIn(concept, category));
  const [bestsellers = [], discounted = [], ...byCategory] = fillCarouselsEvenly([
    products,
    getDiscountedProducts(products),
    ...productsByCategory,
  ]);
  return { bestsellers, discounted, byCategory };
}

export function chooseBrandProducts(concept: ConceptKey, brand: string) {
  const products = findProductsByBrand(concept, brand);
  const [bestsellers = [], discounted = []] = fillCarouselsEvenly([
    products,
    getDiscountedProducts(products),
  ]);
  return { bestsellers, discounted };
}

/** Chooses the products for the home page's section about one brand. */
export function chooseHomeBrandProducts(concept: ConceptKey) {
  const [brand] = campaigns[concept].brands;
  return brand ? chooseBrandProducts(concept, brand.name).bestsellers : [];
}
