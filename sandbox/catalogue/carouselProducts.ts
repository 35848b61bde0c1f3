/**
 * Chooses the products for the rails of a page, which are rows that scroll sideways. The backend and the search service
 * each fill some of them. Both choose here, so that no product appears in two rails.
 */
import type { ConceptKey } from '@/config/settings';
import { getProductsIn, onePerStyle } from '.';
import { campaigns } from './campaigns';
import { findProductsByBrand } from './generatedCampaigns';
import type { Category, Product } from './products';

/**
 * Fills each rail with the first of its candidates that aren't shown yet, in any colour: neither in a rail before it
 * nor among `shownProducts`.
 */
export function fillCarousels(
  candidatesByRail: readonly (readonly Product[])[],
  maxLength: number,
  shownProducts: readonly Product[] = [],
): Product[][] {
  const shownStyles = new Set(shownProducts.map(({ style }) => style));
  return candidatesByRail.map((candidates) => {
    const newProducts = candidates.filter(({ style }) => !shownStyles.has(style));
    const rail = onePerStyle(newProducts).slice(0, maxLength);
    for (const { style } of rail) shownStyles.add(style);
    return rail;
  });
}

/**
 * Fills the rails with about the same number of products. Leaves a later rail empty if it would get only one or two,
 * because that looks like a mistake.
 */
function fillCarouselsEvenly(candidatesByRail: readonly (readonly Product[])[]) {
  const styleCount = new Set(candidatesByRail.flat().map(({ style }) => style)).size;
  const productsPerRail = Math.floor(styleCount / candidatesByRail.length);
  const maxLength = Math.min(10, Math.max(4, productsPerRail));
  return fillCarousels(candidatesByRail, maxLength).map((rail, index) =>
    index > 0 && rail.length < 3 ? [] : rail,
  );
}

export const getDiscountedProducts = (products: readonly Product[]) =>
  products.filter(({ price, wasPrice }) => price < wasPrice);

export function chooseDepartmentProducts(concept: ConceptKey, department: Category) {
  const products = getProductsIn(concept, department);
  const categories = department.children.map((category) => getProductsIn(concept, category));
  const [bestsellers = [], forLess = [], ...ofCategories] = fillCarouselsEvenly([
    products,
    getDiscountedProducts(products),
    ...categories,
  ]);
  return { bestsellers, forLess, ofCategories };
}

export function chooseBrandProducts(concept: ConceptKey, brand: string) {
  const products = findProductsByBrand(concept, brand);
  const [favourites = [], forLess = []] = fillCarouselsEvenly([products, getDiscountedProducts(products)]);
  return { favourites, forLess };
}

/** Returns the products for the home page's section about one brand. */
export function chooseHomeBrandProducts(concept: ConceptKey) {
  const [brand] = campaigns[concept].brands;
  return brand ? chooseBrandProducts(concept, brand.name).favourites : [];
}
