/**
 * Chooses the products for the rails of a page, which are rows that scroll sideways. The backend and the search service
 * each fill some of them. Both choose here, so that no product appears in two rails.
 */
import type { ConceptKey } from '@/config/settings';
import { onePerStyle, productsIn } from '.';
import { campaigns } from './campaigns';
import type { Category, Product } from './products';
import { productsBy } from './showcase';

/**
 * Fills each rail with the first of its candidates that aren't shown yet, in any colour: neither in a rail before it
 * nor among `shownProducts`.
 */
export function deal(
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
function fillRailsEvenly(candidatesByRail: readonly (readonly Product[])[]) {
  const styleCount = new Set(candidatesByRail.flat().map(({ style }) => style)).size;
  const productsPerRail = Math.floor(styleCount / candidatesByRail.length);
  const maxLength = Math.min(10, Math.max(4, productsPerRail));
  return deal(candidatesByRail, maxLength).map((rail, index) => (index > 0 && rail.length < 3 ? [] : rail));
}

export const reduced = (products: readonly Product[]) =>
  products.filter(({ price, wasPrice }) => price < wasPrice);

export function railsOfDepartment(concept: ConceptKey, department: Category) {
  const products = productsIn(concept, department);
  const categories = department.children.map((category) => productsIn(concept, category));
  const [bestsellers = [], forLess = [], ...ofCategories] = fillRailsEvenly([
    products,
    reduced(products),
    ...categories,
  ]);
  return { bestsellers, forLess, ofCategories };
}

export function railsOfBrand(concept: ConceptKey, brand: string) {
  const products = productsBy(concept, brand);
  const [favourites = [], forLess = []] = fillRailsEvenly([products, reduced(products)]);
  return { favourites, forLess };
}

/** Returns the products for the home page's section about one brand. */
export function cornerOfHome(concept: ConceptKey) {
  const [brand] = campaigns[concept].brands;
  return brand ? railsOfBrand(concept, brand.name).favourites : [];
}
