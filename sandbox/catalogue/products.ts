/**
 * Creates a shop's products from its assortment. Details such as prices and colours are random, but depend only on the
 * products' names, so they are the same at each start.
 */
import type { ConceptKey } from '@/config/settings';
import type { Colour } from '../images/colours';
import type { Drawing } from '../images/drawings';
import type { Print } from '../images/prints';
import { type ProductDrawing, VIEWS } from '../images/scenes';
import { getProductImageUrl } from '../services/images';
import { shops } from '../shops';
import type { Assortment, StyleSpec, SubCategorySpec } from './assortment';
import { COLOUR_GROUPS, PRODUCT_KINDS } from './kinds';
import { getSampleStylesIn, type Special } from './samples';

export interface Category {
  /** The ID in URLs, such as `women-ethnic-kurtas`. It begins with the ID of the parent category. */
  id: string;
  title: string;
  children: Category[];
}

export interface Size {
  code: string;
  size: string;
  stock: number;
}

/**
 * A product in one colour. All colours of a product share a style code. The product's own code begins with it, and the
 * codes of its sizes begin with the product's code.
 */
export interface Product {
  code: string;
  style: string;
  concept: ConceptKey;
  name: string;
  brand: string;
  categories: readonly [department: Category, category: Category, subCategory: Category];
  kind: SubCategorySpec['kind'];
  drawing: ProductDrawing;
  colour: string;
  price: number;
  /** Price before the discount. If there is no discount, it is the same as `price`. */
  wasPrice: number;
  /** Price for shoppers with a paid membership. */
  memberPrice?: number;
  sizes: readonly Size[];
  rating: number;
  reviewCount: number;
  material: string;
  care: string;
  description: string;
  badge?: string;
  /** Days since the shop began to sell the product. */
  age: number;
  /** Position in listings. Bestsellers have the lowest ranks. */
  rank: number;
  imageUrls: readonly string[];
  special: Special;
}

/**
 * Creates a function that returns random numbers from 0 to 1. The numbers depend only on the seed, so they are the same
 * at each start. The algorithm is called mulberry32, and begins with an FNV-1a hash of the seed.
 */
function createRandomGenerator(seed: string) {
  let state = [...seed].reduce((sum, letter) => Math.imul(sum ^ letter.charCodeAt(0), 16777619), 2166136261);
  return () => {
    state = (state + 0x6d2b79f5) | 0;
    let next = Math.imul(state ^ (state >>> 15), 1 | state);
    next = (next + Math.imul(next ^ (next >>> 7), 61 | next)) ^ next;
    return ((next ^ (next >>> 14)) >>> 0) / 4294967296;
  };
}

export const capitalise = (text: string) => text.replace(/(^|\s)\w/g, (letter) => letter.toUpperCase());

/** Number of letters that fit below a small image. */
const MAX_SHORT_TITLE_LENGTH = 13;
/** Returns a category's title. Shortens a long title to its first part: "Kurtas & Kurtis" becomes "Kurtas". */
export const getShortTitle = ({ title }: Category) =>
  title.length > MAX_SHORT_TITLE_LENGTH ? title.replace(/ & .*/, '') : title;

/** Rounds a price the way shops do, so that it ends in 49 or 99. */
const roundToShopPrice = (price: number) =>
  price < 1000 ? Math.round(price / 50) * 50 - 1 : Math.round(price / 100) * 100 - 1;

/**
 * Checks that a product isn't a gift card, a membership or a carry bag. Those need no delivery, and vouchers don't make
 * them cheaper.
 */
export const isRegularProduct = ({ special }: Pick<Product, 'special'>) =>
  !special.isGiftCard && !special.isMembership && !special.isCarryBag;

/**
 * Returns the lowest price as text, such as "₹499". Ignores gift cards, because they never cost less than their value.
 */
export function formatLowestPrice(products: readonly Product[]) {
  const prices = products.filter(({ special }) => !special.isGiftCard).map(({ price }) => price);
  return `₹${Math.min(...prices).toLocaleString('en-IN')}`;
}

/** Returns the path of the product page, without the `/in/en` in front of it. */
export const getProductPath = ({ categories: [, , subCategory], name, code }: Product) =>
  `/${subCategory.id}/${name.replace(/[^A-Za-z\d]+/g, '-')}/p/${code}`;

/** Returns the discount in percent. Doesn't round it, because for a filter, 10.02% is more than 10%. */
export const getDiscountPercent = ({ price, wasPrice }: Product) => (1 - price / wasPrice) * 100;
export const getWholeDiscountPercent = (product: Product) => Math.floor(getDiscountPercent(product));

/**
 * Discounts of a style's colours: each colour gets the next discount. So the colours have different prices, and don't
 * appear side by side in a listing that is sorted by price.
 */
const DISCOUNTS = [0, 0.5, 0.2, 0, 0.4, 0.1];

interface StyleDetails extends Pick<Product, 'style' | 'concept' | 'categories'> {
  styleSpec: StyleSpec;
  subCategorySpec: SubCategorySpec;
  brands: readonly string[];
  /** All colours of the style. If undefined, it gets a few of those that suit its sub-category. */
  colours?: readonly Colour[];
}

/** Finds the print that a product's name mentions, such as "striped". */
function findPrint(productName: string, drawing: Drawing): Print | undefined {
  if (/striped/i.test(productName)) {
    const hasHorizontalStripes = ['tee', 'sweater', 'towels'].includes(drawing);
    return hasHorizontalStripes ? 'hooped' : 'striped';
  }
  if (/checked/i.test(productName)) return 'checked';
  if (/dotted|polka/i.test(productName)) return 'dotted';
  return /printed|floral|block print/i.test(productName) ? 'flowered' : undefined;
}

/**
 * Returns a colour's price with and without its discount. The full price is 10% higher for each further colour of a
 * style, but starts again after four colours.
 */
function createPrices(fullPrice: number, colourIndex: number, discount: number) {
  const wasPrice = roundToShopPrice(fullPrice * (1 + (colourIndex % 4) * 0.1));
  const price = discount ? roundToShopPrice(wasPrice * (1 - discount)) : wasPrice;
  return { price, wasPrice };
}

/** Number of days in which a product counts as new. */
const NEW_PRODUCT_DAYS = 14;
/** Products with a lower rank are bestsellers. They are the first few products of the whole shop. */
const MAX_BESTSELLER_RANK = 0.03;

function getBadge({ age, rank }: Pick<Product, 'age' | 'rank'>) {
  if (age < NEW_PRODUCT_DAYS) return 'New';
  return rank < MAX_BESTSELLER_RANK ? 'Bestseller' : undefined;
}

/** Creates a product for each colour of a style. */
function createProductsOfStyle({
  styleSpec,
  subCategorySpec,
  brands,
  colours: styleColours,
  ...details
}: StyleDetails): Product[] {
  const { concept, categories, style } = details;
  const [
    name,
    drawing = subCategorySpec.drawing,
    material = subCategorySpec.material,
    kind = subCategorySpec.kind,
  ] = styleSpec;
  const [minPrice, maxPrice] = subCategorySpec.priceRange;
  const { sizes, praise, care } = PRODUCT_KINDS[kind];
  const colours: readonly Colour[] = styleColours ?? COLOUR_GROUPS[subCategorySpec.colourGroup];

  const [, , subCategory] = categories;
  const random = createRandomGenerator(`${concept} ${subCategory.id} ${name}`);
  const randomBelow = (limit: number) => Math.floor(random() * limit);
  const pickRandom = <One>(list: readonly One[]) => list[randomBelow(list.length)] as One;

  const brand = pickRandom(brands);
  const fullPrice = minPrice + (maxPrice - minPrice) * (0.4 + 0.4 * random());
  const hasMemberPrice = shops[concept].membershipName && random() < 0.5;
  const firstDiscount = randomBelow(DISCOUNTS.length);
  const description = `${material}, by ${brand}. ${pickRandom(praise)}`;
  const firstAge = randomBelow(120);
  // The first colour depends on the style code, so that similar products in a listing differ in colour.
  const firstColour = Number(style) * 11;
  const colourCount = Math.min(colours.length, 3 + randomBelow(2));
  // Styles with four colours come before those with three. Otherwise, a listing could end with colours of one style
  // only.
  const rankAmongStyles = (random() + (colourCount < 4 ? 1 : 0)) / 2;

  return Array.from({ length: styleColours?.length ?? colourCount }, (_, index) => {
    const colour = colours[(firstColour + index) % colours.length] as Colour;
    const code = `${style}${index + 1}`;
    const colouredDrawing: ProductDrawing = [drawing, colour, findPrint(name, drawing)];
    const discount = DISCOUNTS[(firstDiscount + index) % DISCOUNTS.length] ?? 0;
    const { price, wasPrice } = createPrices(fullPrice, index, discount);
    // A listing shows the first colour of every style, then the second colours in the same order, and so on.
    const rank = index + rankAmongStyles;
    const age = (firstAge + index * 37) % 120;
    // The largest sizes sell out first.
    const availableSizes = Math.max(1, sizes.length - (random() < 0.25 ? randomBelow(3) : 0));
    return {
      ...details,
      name,
      brand,
      kind,
      material,
      care,
      description,
      price,
      wasPrice,
      memberPrice: hasMemberPrice ? Math.round(price * 0.92) : undefined,
      code,
      drawing: colouredDrawing,
      colour: capitalise(colour),
      sizes: sizes.map((size, sizeIndex) => ({
        // A single size has the same code as the product.
        code: sizes.length > 1 ? `${code}${String(sizeIndex + 1).padStart(2, '0')}` : code,
        size,
        stock: sizeIndex < availableSizes ? 1 + randomBelow(40) : 0,
      })),
      rating: Math.round((3.6 + random() * 1.3) * 10) / 10,
      reviewCount: 3 + Math.floor(random() ** 2 * 90),
      badge: getBadge({ age, rank }),
      age,
      rank,
      imageUrls: VIEWS.map((view) => getProductImageUrl(colouredDrawing, view)),
      special: {},
    };
  });
}

/** Creates the sample products of a sub-category. */
function createSampleProducts(sharedDetails: Omit<StyleDetails, 'styleSpec' | 'style'>) {
  const { concept, categories } = sharedDetails;
  const [, , subCategory] = categories;
  return getSampleStylesIn(concept, subCategory.id).flatMap(({ override, ...sample }) => {
    const products = createProductsOfStyle({ ...sharedDetails, ...sample });
    return products.map((product, colourIndex) => {
      // In listings, the first colours of all ordinary products come before the samples.
      const rankAfterOrdinaryProducts = product.rank + 1;
      return { ...product, rank: rankAfterOrdinaryProducts, ...override(product, colourIndex) };
    });
  });
}

function addSubCategory(parent: Category, key: string, title: string) {
  const subCategory: Category = { id: `${parent.id}-${key}`, title, children: [] };
  parent.children.push(subCategory);
  return subCategory;
}

/** Creates a shop's departments and products from its assortment. The codes of its styles are consecutive numbers. */
export function createCatalogue(concept: ConceptKey, firstStyleCode: number, assortment: Assortment) {
  const products: Product[] = [];
  let nextStyleCode = firstStyleCode;
  const departments = Object.entries(assortment).map(([departmentId, { title, categories }]) => {
    const department: Category = { id: departmentId, title, children: [] };
    for (const [categoryKey, { title, brands, subCategories }] of Object.entries(categories)) {
      const category = addSubCategory(department, categoryKey, title);
      for (const [subCategoryKey, subCategorySpec] of Object.entries(subCategories)) {
        const subCategory = addSubCategory(category, subCategoryKey, subCategorySpec.title);
        const sharedDetails = {
          concept,
          categories: [department, category, subCategory] as const,
          subCategorySpec,
          brands,
        };
        for (const nameOrSpec of subCategorySpec.styles) {
          const styleSpec: StyleSpec = typeof nameOrSpec === 'string' ? [nameOrSpec] : nameOrSpec;
          const style = String(nextStyleCode++);
          products.push(...createProductsOfStyle({ ...sharedDetails, style, styleSpec }));
        }
        products.push(...createSampleProducts(sharedDetails));
      }
    }
    return department;
  });
  products.sort((one, other) => one.rank - other.rank);
  return { departments, products };
}
