/** All products of the four shops, and functions that find products and categories. */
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

const allProducts = [
  ...Object.values(catalogue).flatMap(({ products }) => products),
  ...memberships,
  ...carryBags,
];
const productsByCode = new Map(
  allProducts.flatMap((product) =>
    [product.code, ...product.sizes.map(({ code }) => code)].map((code) => [code, product]),
  ),
);

/** Finds a product by its own code, by the code of one of its sizes, or by its style code. */
export const findProduct = (codeOrStyle: string) =>
  productsByCode.get(codeOrStyle) ?? allProducts.find(({ style }) => style === codeOrStyle);

/** Returns the product in all its colours, including the given one. */
export const getColourVariants = ({ style, concept }: Product) =>
  catalogue[concept].products
    .filter((product) => product.style === style)
    .sort((one, other) => one.code.localeCompare(other.code));

/** Keeps only the first colour of each style, so that a list doesn't show the same product twice. */
export const keepOnePerStyle = (products: readonly Product[]) =>
  products.filter(({ style }, index) => products.findIndex((product) => product.style === style) === index);

/** Finds a category by its ID, which begins with the IDs of its parents. */
export function findCategory(
  concept: ConceptKey,
  id: string,
  categories = catalogue[concept].departments,
): Category | undefined {
  const match = categories.find((category) => id === category.id || id.startsWith(`${category.id}-`));
  if (!match || match.id === id) return match;
  return findCategory(concept, id, match.children);
}

/** Returns the category and all its sub-categories, at any depth. */
export const flattenCategory = (category: Category): Category[] => [
  category,
  ...category.children.flatMap(flattenCategory),
];

export const getProductsIn = (concept: ConceptKey, category: Category) =>
  catalogue[concept].products.filter(({ categories }) => categories.includes(category));

/** Returns a product that represents the category in images: the bestseller of its first sub-category. */
export function findRepresentativeProduct(concept: ConceptKey, category: Category): Product | undefined {
  const [firstSubCategory] = category.children;
  if (firstSubCategory) return findRepresentativeProduct(concept, firstSubCategory);
  const [bestseller] = getProductsIn(concept, category);
  return bestseller;
}
