/** Product search in English and Hindi. It corrects typing errors and suggests search terms. */
import { type ConceptKey, createValuePerConcept, type PerConcept } from '@/config/settings';
import { catalogue, flattenCategory } from '.';
import { campaigns } from './campaigns';
import { HINDI_WORDS } from './hindi';
import { getWholeDiscountPercent, type Product } from './products';

const ACCENTS_AND_HYPHENS = /[\u0300-\u036f\u093c'’-]/g;
const SEPARATORS = /[^\p{L}\p{M}\d]+/u;
const PLURAL_S = /(?<=...)s$/;

/**
 * Splits a text into words for comparison: in lower case and the singular, and without accents and hyphens. "T-Shirts"
 * becomes "tshirt".
 */
const toSearchWords = (text: string) =>
  text
    .normalize('NFD')
    .replace(ACCENTS_AND_HYPHENS, '')
    .toLowerCase()
    .split(SEPARATORS)
    .map((word) => word.replace(PLURAL_S, ''))
    .filter(Boolean);

/** The English words for each Hindi search word. */
const ENGLISH_BY_HINDI_WORD = new Map(
  Object.entries(HINDI_WORDS).map(([hindi, words]) => [toSearchWords(hindi)[0], toSearchWords(words)]),
);

/** Returns a product's discount as searchable text, rounded to tens, such as "50% off". */
const describeDiscount = (product: Product) => {
  const roundedPercent = Math.round(getWholeDiscountPercent(product) / 10) * 10;
  return roundedPercent ? `${roundedPercent}% off` : '';
};

interface SearchableProduct {
  product: Product;
  nameWords: readonly string[];
  /** Words that describe the product in other ways, such as its brand and its colour. */
  otherWords: readonly string[];
}

const searchableProducts: PerConcept<readonly SearchableProduct[]> = createValuePerConcept((concept) =>
  catalogue[concept].products.map((product) => {
    const { name, brand, colour, material, categories } = product;
    const categoryTitles = categories.map(({ title }) => title);
    const otherTexts = [brand, colour, material, describeDiscount(product), ...categoryTitles];
    return { product, nameWords: toSearchWords(name), otherWords: toSearchWords(otherTexts.join(' ')) };
  }),
);

/** All searchable words of each shop. */
const vocabularies: PerConcept<ReadonlySet<string>> = createValuePerConcept(
  (concept) =>
    new Set(
      searchableProducts[concept].flatMap(({ nameWords, otherWords }) => [...nameWords, ...otherWords]),
    ),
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

/** Ratings of how well a product matches a search word. */
const MATCH = {
  none: 0,
  /** The search word is in the middle of a word of the product's name, so the match may be a coincidence. */
  uncertain: 1,
  otherWord: 2,
  nameWord: 3,
};

function rateMatch(searchWord: string, { nameWords, otherWords }: SearchableProduct) {
  if (nameWords.some((word) => word.startsWith(searchWord))) return MATCH.nameWord;
  if (otherWords.some((word) => word.startsWith(searchWord))) return MATCH.otherWord;
  const isInsideNameWord = searchWord.length > 3 && nameWords.some((word) => word.includes(searchWord));
  return isInsideNameWord ? MATCH.uncertain : MATCH.none;
}

/**
 * Finds the products that match every word of a text. Sorts them by three rules, the most important first: certain
 * matches come before uncertain ones, the first colours of products come before their second colours, and better
 * matches come before weaker ones.
 */
export function searchProducts(concept: ConceptKey, text: string) {
  const searchWords = toSearchWords(text)
    .flatMap((word) => ENGLISH_BY_HINDI_WORD.get(word) ?? word)
    .map((word) => correctTypo(concept, word));
  const ratedProducts = searchableProducts[concept].map((searchableProduct) => {
    const { product } = searchableProduct;
    const ratings = searchWords.map((word) => rateMatch(word, searchableProduct));
    return {
      product,
      matchesAllWords: !ratings.includes(MATCH.none),
      isUncertain: ratings.includes(MATCH.uncertain),
      // 0 for the first colours of all ordinary products, 1 for their second colours and the first colours of sample
      // products, and so on.
      wholeRank: Math.floor(product.rank),
      totalRating: ratings.reduce((sum, rating) => sum + rating, 0),
    };
  });
  return ratedProducts
    .filter(({ matchesAllWords }) => matchesAllWords)
    .sort(
      (one, other) =>
        Number(one.isUncertain) - Number(other.isUncertain) ||
        one.wholeRank - other.wholeRank ||
        other.totalRating - one.totalRating,
    )
    .map(({ product }) => product);
}

/** Search terms that each shop can suggest: popular searches, categories, brands, product names and Hindi words. */
const suggestions: PerConcept<readonly { text: string; words: string[] }[]> = createValuePerConcept(
  (concept) => {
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
  },
);

/** Suggests search terms for what a shopper has typed so far. */
export function getSuggestions(concept: ConceptKey, typed: string) {
  const typedWords = toSearchWords(typed).map((word) => correctTypo(concept, word));
  if (!typedWords.length) return [];
  return suggestions[concept]
    .filter(({ words }) => typedWords.every((typedWord) => words.some((word) => word.startsWith(typedWord))))
    .map(({ text }) => text);
}
