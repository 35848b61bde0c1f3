/** Finds products by the words that shoppers type, in English or Hindi, and forgives a wrong letter. */
import { type ConceptKey, type PerConcept, perConcept } from '@/config/settings';
import { branch, catalogue } from '.';
import { campaigns } from './campaigns';
import { HINDI } from './hindi';
import { type Product, percentOff } from './products';

/** "T-Shirts" and "tshirt" are the same word; so are words with and without their accents. */
const toSearchWords = (text: string) =>
  text
    .normalize('NFD')
    .replace(/[\u0300-\u036f\u093c'’-]/g, '')
    .toLowerCase()
    .split(/[^\p{L}\p{M}\d]+/u)
    .map((word) => word.replace(/(?<=...)s$/, ''))
    .filter(Boolean);

const ENGLISH_WORDS = new Map(
  Object.entries(HINDI).map(([hindi, words]) => [toSearchWords(hindi)[0], toSearchWords(words)]),
);

/** "50% off" finds what costs about half. */
const describeDiscount = (product: Product) => {
  const tens = Math.round(percentOff(product) / 10) * 10;
  return tens ? `${tens}% off` : '';
};

const searchIndexes: PerConcept<readonly { product: Product; name: string[]; about: string[] }[]> =
  perConcept((concept) =>
    catalogue[concept].products.map((product) => {
      const { name, brand, colour, material, categories } = product;
      const about = [
        brand,
        colour,
        material,
        describeDiscount(product),
        ...categories.map(({ title }) => title),
      ];
      return { product, name: toSearchWords(name), about: toSearchWords(about.join(' ')) };
    }),
  );

const vocabularies: PerConcept<ReadonlySet<string>> = perConcept(
  (concept) => new Set(searchIndexes[concept].flatMap(({ name, about }) => [...name, ...about])),
);

/** Whether one letter was left out, added or mistaken, or two were swapped. */
function isTypo(typed: string, word: string) {
  let same = 0;
  while (same < typed.length && typed[same] === word[same]) same++;
  const [rest, right] = [typed.slice(same), word.slice(same)];
  return (
    rest.slice(1) === right.slice(1) ||
    rest === right.slice(1) ||
    rest.slice(1) === right ||
    (rest[0] === right[1] && rest[1] === right[0] && rest.slice(2) === right.slice(2))
  );
}

/** What was meant by a word that begins none of the shop's words. */
function correctTypo(concept: ConceptKey, typed: string) {
  const words = [...vocabularies[concept]];
  if (typed.length < 4 || words.some((word) => word.includes(typed))) return typed;
  return words.find((word) => isTypo(typed, word)) ?? typed;
}

/** Products that have every word of the text, in one colour each before the others; those with the words in their names first. */
export function search(concept: ConceptKey, text: string) {
  const wanted = toSearchWords(text)
    .flatMap((word) => ENGLISH_WORDS.get(word) ?? word)
    .map((word) => correctTypo(concept, word));
  const scored = searchIndexes[concept].map(({ product, name, about }) => {
    const scores = wanted.map((word) => {
      if (name.some((one) => one.startsWith(word))) return 3;
      if (about.some((one) => one.startsWith(word))) return 2;
      return word.length > 3 && name.some((one) => one.includes(word)) ? 1 : 0;
    });
    return {
      product,
      isFound: !scores.includes(0),
      isGuess: scores.includes(1),
      score: scores.reduce<number>((sum, one) => sum + one, 0),
    };
  });
  return scored
    .filter(({ isFound }) => isFound)
    .sort(
      (one, other) =>
        Number(one.isGuess) - Number(other.isGuess) ||
        Math.floor(one.product.rank) - Math.floor(other.product.rank) ||
        other.score - one.score,
    )
    .map(({ product }) => product);
}

/** What can be suggested in a shop: what others search for, its categories, brands and products. */
const suggestions: PerConcept<readonly { text: string; words: string[] }[]> = perConcept((concept) => {
  const { departments, products } = catalogue[concept];
  const texts = [
    ...campaigns[concept].searches,
    ...departments.flatMap(branch).map(({ title }) => title),
    ...products.map(({ brand }) => brand),
    ...products.map(({ name }) => name),
    ...Object.keys(HINDI).filter((hindi) => search(concept, hindi).length),
  ];
  const seen = new Set<string>();
  return texts.flatMap((text) => {
    const words = toSearchWords(text);
    const isNew = !seen.has(words.join());
    seen.add(words.join());
    return isNew ? { text, words } : [];
  });
});

/** Completions of what a shopper has typed so far; each finds something. */
export function suggest(concept: ConceptKey, typed: string) {
  const begun = toSearchWords(typed).map((word) => correctTypo(concept, word));
  if (!begun.length) return [];
  return suggestions[concept]
    .filter(({ words }) => begun.every((part) => words.some((word) => word.startsWith(part))))
    .map(({ text }) => text);
}
