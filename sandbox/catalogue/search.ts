/** Product search in English and Hindi. It corrects typing errors and suggests search terms. */
import { type ConceptKey, createPerConcept, type PerConcept } from '@/config/settings';
import { catalogue, flattenCategory } from '.';
import { campaigns } from './campaigns';
import { HINDI_WORDS } from './hindi';
import { getWholeDiscountPercent, type Product } from './products';

/**
 * Splits a text into words for comparison: in lower case and the singular, and without accents and hyphens. "T-Shirts"
 * becomes "tshirt".
 */
const toSearchWords = (text: string) =>
  text
    .normalize('NFD')
    .replace(/[\u0300-\u036f\u093c'’-]/g, '')
    .toLowerCase()
    .split(/[^\p{L}\p{M}\d]+/u)
    .map((word) => word.replace(/(?<=...)s$/, ''))
    .filter(Boolean);

/** English translations of Hindi search words. */
const ENGLISH_WORDS = new Map(
  Object.entries(HINDI_WORDS).map(([hindi, words]) => [toSearchWords(hindi)[0], toSearchWords(words)]),
);

/** Returns a product's discount as searchable text, rounded to tens, such as "50% off". */
const describeDiscount = (product: Product) => {
  const roundedPercent = Math.round(getWholeDiscountPercent(product) / 10) * 10;
  return roundedPercent ? `${roundedPercent}% off` : '';
};

/** Searchable words of each product: those of its name, and those about its brand, colour and so on. */
const searchIndexes: PerConcept<readonly { product: Product; name: string[]; about: string[] }[]> =
  createPerConcept((concept) =>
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

/** All searchable words of each shop. */
const vocabularies: PerConcept<ReadonlySet<string>> = createPerConcept(
  (concept) => new Set(searchIndexes[concept].flatMap(({ name, about }) => [...name, ...about])),
);

/**
 * Checks whether a typed word differs from another by one wrong, missing or extra letter, or by two swapped letters.
 */
function isTypo(typed: string, word: string) {
  let firstDifference = 0;
  while (firstDifference < typed.length && typed[firstDifference] === word[firstDifference]) {
    firstDifference++;
  }
  const typedRest = typed.slice(firstDifference);
  const wordRest = word.slice(firstDifference);
  const hasWrongLetter = typedRest.slice(1) === wordRest.slice(1);
  const hasMissingLetter = typedRest === wordRest.slice(1);
  const hasExtraLetter = typedRest.slice(1) === wordRest;
  const hasSwappedLetters =
    typedRest[0] === wordRest[1] && typedRest[1] === wordRest[0] && typedRest.slice(2) === wordRest.slice(2);
  return hasWrongLetter || hasMissingLetter || hasExtraLetter || hasSwappedLetters;
}

/** Returns the shop's word that a shopper probably meant, or the typed word if it is correct or unknown. */
function correctTypo(concept: ConceptKey, typed: string) {
  const words = [...vocabularies[concept]];
  const isCorrect = words.some((word) => word.includes(typed));
  if (isCorrect || typed.length < 4) return typed;
  return words.find((word) => isTypo(typed, word)) ?? typed;
}

/**
 * Rates how well a product matches a search word, from 0 to 3. The best match is a word in the product's name that
 * begins with the search word.
 */
function rateMatch(searchWord: string, nameWords: readonly string[], otherWords: readonly string[]) {
  if (nameWords.some((word) => word.startsWith(searchWord))) return 3;
  if (otherWords.some((word) => word.startsWith(searchWord))) return 2;
  const isInsideName = searchWord.length > 3 && nameWords.some((word) => word.includes(searchWord));
  return isInsideName ? 1 : 0;
}

/**
 * Finds the products that match every word of a text. Certain matches come first. Among them, the first colours of all
 * products come before the other colours, and products with the words in their names before those that only match in
 * other ways.
 */
export function searchProducts(concept: ConceptKey, text: string) {
  const searchWords = toSearchWords(text)
    .flatMap((word) => ENGLISH_WORDS.get(word) ?? word)
    .map((word) => correctTypo(concept, word));
  const ratedProducts = searchIndexes[concept].map(({ product, name, about }) => {
    const ratings = searchWords.map((word) => rateMatch(word, name, about));
    return {
      product,
      matchesAllWords: !ratings.includes(0),
      isUncertain: ratings.includes(1),
      totalRating: ratings.reduce<number>((sum, rating) => sum + rating, 0),
    };
  });
  return ratedProducts
    .filter(({ matchesAllWords }) => matchesAllWords)
    .sort(
      (one, other) =>
        Number(one.isUncertain) - Number(other.isUncertain) ||
        Math.floor(one.product.rank) - Math.floor(other.product.rank) ||
        other.totalRating - one.totalRating,
    )
    .map(({ product }) => product);
}

/** Search terms that each shop can suggest: popular searches, categories, brands, product names and Hindi words. */
const suggestions: PerConcept<readonly { text: string; words: string[] }[]> = createPerConcept((concept) => {
  const { departments, products } = catalogue[concept];
  const texts = [
    ...campaigns[concept].searches,
    ...departments.flatMap(flattenCategory).map(({ title }) => title),
    ...products.map(({ brand }) => brand),
    ...products.map(({ name }) => name),
    ...Object.keys(HINDI_WORDS).filter((hindi) => searchProducts(concept, hindi).length),
  ];
  const knownTerms = new Set<string>();
  return texts.flatMap((text) => {
    const words = toSearchWords(text);
    const term = words.join();
    if (knownTerms.has(term)) return [];
    knownTerms.add(term);
    return { text, words };
  });
});

/** Suggests search terms for what a shopper has typed so far. */
export function getSuggestions(concept: ConceptKey, typed: string) {
  const typedWords = toSearchWords(typed).map((word) => correctTypo(concept, word));
  if (!typedWords.length) return [];
  return suggestions[concept]
    .filter(({ words }) => typedWords.every((typedWord) => words.some((word) => word.startsWith(typedWord))))
    .map(({ text }) => text);
}
