/** Everything that the four shops sell, and the ways to find it. */
import type { ConceptKey, PerConcept } from '@/config/settings';
import { auralis } from './auralis';
import { nesterra } from './nesterra';
import { pemmi } from './pemmi';
import { type Category, type Product, stock } from './products';
import { torvo } from './torvo';

export const catalogue: PerConcept<{ departments: readonly Category[]; products: readonly Product[] }> = {
  auralis: stock('auralis', 11001, auralis),
  torvo: stock('torvo', 21001, torvo),
  nesterra: stock('nesterra', 31001, nesterra),
  pemmi: stock('pemmi', 41001, pemmi),
};

const everything = Object.values(catalogue).flatMap(({ products }) => products);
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

export function findCategory(
  concept: ConceptKey,
  id: string,
  among = catalogue[concept].departments,
): Category | undefined {
  const nearest = among.find((one) => id === one.id || id.startsWith(`${one.id}-`));
  return !nearest || nearest.id === id ? nearest : findCategory(concept, id, nearest.children);
}

export const productsIn = (concept: ConceptKey, category: Category) =>
  catalogue[concept].products.filter(({ categories }) => categories.includes(category));

/** "T-Shirts" and "tshirt" are the same word. */
const wordsOf = (text: string) =>
  text
    .toLowerCase()
    .replace(/[-'’]/g, '')
    .split(/[^\p{L}\d]+/u)
    .map((word) => word.replace(/(?<=...)s$/, ''))
    .filter(Boolean);

const texts = new Map(
  everything.map((product) => {
    const { name, brand, colour, material, categories } = product;
    const about = [brand, colour, material, ...categories.map(({ title }) => title)].join(' ');
    return [product, { name: wordsOf(name), about: wordsOf(about) }];
  }),
);

/** Products that have every word of the text, those that have them in their names first. */
export function search(concept: ConceptKey, text: string) {
  const wanted = wordsOf(text);
  const scored = catalogue[concept].products.map((product) => {
    const { name = [], about = [] } = texts.get(product) ?? {};
    const scores = wanted.map((word) => {
      if (name.some((one) => one.startsWith(word))) return 3;
      if (about.some((one) => one.startsWith(word))) return 2;
      return word.length > 3 && name.some((one) => one.includes(word)) ? 1 : 0;
    });
    return { product, score: scores.includes(0) ? 0 : scores.reduce<number>((sum, one) => sum + one, 0) };
  });
  return scored
    .filter(({ score }) => score > 0)
    .sort((one, other) => other.score - one.score)
    .map(({ product }) => product);
}
