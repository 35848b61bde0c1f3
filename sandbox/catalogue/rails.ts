/** Two services fill the rails of a page with products: they ask here, so that no two rails show the same ones. */
import type { ConceptKey } from '@/config/settings';
import { onePerStyle, productsIn } from '.';
import { campaigns } from './campaigns';
import type { Category, Product } from './products';
import { productsBy } from './showcase';

/** Each rail takes its best ones of what those before it have left. */
export function deal(
  rails: readonly (readonly Product[])[],
  most: number,
  taken: readonly Product[] = [],
): Product[][] {
  const [first, ...others] = rails;
  if (!first) return [];
  const left = first.filter(({ style }) => taken.every((one) => one.style !== style));
  const rail = onePerStyle(left).slice(0, most);
  return [rail, ...deal(others, most, [...taken, ...rail])];
}

/** As many for each as there are; one or two left for a later rail would look like a mistake. */
function fillRailsEvenly(rails: readonly (readonly Product[])[]) {
  const styles = new Set(rails.flat().map(({ style }) => style)).size;
  const most = Math.min(10, Math.max(4, Math.floor(styles / rails.length)));
  return deal(rails, most).map((rail, at) => (at && rail.length < 3 ? [] : rail));
}

export const reduced = (products: readonly Product[]) =>
  products.filter(({ price, wasPrice }) => price < wasPrice);

export function railsOfDepartment(concept: ConceptKey, department: Category) {
  const all = productsIn(concept, department);
  const categories = department.children.map((category) => productsIn(concept, category));
  const [bestsellers = [], forLess = [], ...ofCategories] = fillRailsEvenly([
    all,
    reduced(all),
    ...categories,
  ]);
  return { bestsellers, forLess, ofCategories };
}

export function railsOfBrand(concept: ConceptKey, brand: string) {
  const all = productsBy(concept, brand);
  const [favourites = [], forLess = []] = fillRailsEvenly([all, reduced(all)]);
  return { favourites, forLess };
}

/** The home page gives one brand a corner of its own. */
export function cornerOfHome(concept: ConceptKey) {
  const [brand] = campaigns[concept].brands;
  return brand ? railsOfBrand(concept, brand.name).favourites : [];
}
