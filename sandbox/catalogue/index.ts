/** Everything that the four shops sell, and the ways to find it. */
import type { ConceptKey, PerConcept } from '@/config/settings';
import { auralis } from './auralis';
import { nesterra } from './nesterra';
import { pemmi } from './pemmi';
import { type Category, createCatalogue, type Product } from './products';
import { torvo } from './torvo';
import { carryBags, memberships } from './unlisted';

export const catalogue: PerConcept<{ departments: readonly Category[]; products: readonly Product[] }> = {
  auralis: createCatalogue('auralis', 11001, auralis),
  torvo: createCatalogue('torvo', 21001, torvo),
  nesterra: createCatalogue('nesterra', 31001, nesterra),
  pemmi: createCatalogue('pemmi', 41001, pemmi),
};

const everything = [
  ...Object.values(catalogue).flatMap(({ products }) => products),
  ...memberships,
  ...carryBags,
];
const byCode = new Map(
  everything.flatMap((product) =>
    [product.code, ...product.sizes.map(({ code }) => code)].map((code) => [code, product]),
  ),
);

/** By the code of a colour, of one of its sizes, or of the style. */
export const findProduct = (code: string) =>
  byCode.get(code) ?? everything.find(({ style }) => style === code);

/** All colours of the product's style, its own among them. */
export const coloursOf = ({ style, concept }: Product) =>
  catalogue[concept].products
    .filter((one) => one.style === style)
    .sort((one, other) => one.code.localeCompare(other.code));

/** The first colour of each style, for rails that should not repeat themselves. */
export const onePerStyle = (products: readonly Product[]) =>
  products.filter(({ style }, at) => products.findIndex((one) => one.style === style) === at);

export function findCategory(
  concept: ConceptKey,
  id: string,
  among = catalogue[concept].departments,
): Category | undefined {
  const nearest = among.find((one) => id === one.id || id.startsWith(`${one.id}-`));
  return !nearest || nearest.id === id ? nearest : findCategory(concept, id, nearest.children);
}

/** The category and all below it. */
export const branch = (category: Category): Category[] => [category, ...category.children.flatMap(branch)];

export const productsIn = (concept: ConceptKey, category: Category) =>
  catalogue[concept].products.filter(({ categories }) => categories.includes(category));

/** What a category is known for: the best of its first goods. */
export const emblemOf = (concept: ConceptKey, category: Category): Product | undefined =>
  category.children[0] ? emblemOf(concept, category.children[0]) : productsIn(concept, category)[0];
