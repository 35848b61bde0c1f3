/** Makes a shop's products from its range, the same at every start: chance is drawn from their names. */
import type { ConceptKey } from '@/config/settings';
import type { Colour } from '../pictures/colours';
import type { Drawing } from '../pictures/drawings';
import type { Print } from '../pictures/prints';
import { type Item, VIEWS } from '../pictures/scenes';
import { productPicture } from '../services/pictures';
import { shops } from '../shops';
import { COLOURWAYS, KINDS } from './kinds';
import type { Goods, ShopRange, StyleSpec } from './range';
import { getSamplesIn, type Special } from './samples';

export interface Category {
  /** As in addresses: the parents' and the own part, joined by "-". */
  id: string;
  title: string;
  children: Category[];
}

export interface Size {
  code: string;
  size: string;
  stock: number;
}

/** One colour of a style. Codes are nested: those of the colours begin with the style's, those of the sizes with the colour's. */
export interface Product {
  code: string;
  style: string;
  concept: ConceptKey;
  name: string;
  brand: string;
  /** From the department down. */
  categories: readonly [department: Category, category: Category, subCategory: Category];
  kind: Goods['kind'];
  item: Item;
  colour: string;
  price: number;
  /** The price before the discount; the same as `price` when there is none. */
  wasPrice: number;
  /** What members of the shop's programme pay. */
  memberPrice?: number;
  sizes: readonly Size[];
  rating: number;
  reviews: number;
  material: string;
  care: string;
  description: string;
  badge?: string;
  /** Days since it came into the shop. */
  age: number;
  /** Bestsellers have the lowest. */
  rank: number;
  pictures: readonly string[];
  special: Special;
}

/** Numbers from 0 to 1 that depend on nothing but the text. */
function createRandom(text: string) {
  let state = [...text].reduce((sum, letter) => Math.imul(sum ^ letter.charCodeAt(0), 16777619), 2166136261);
  return () => {
    state = (state + 0x6d2b79f5) | 0;
    let next = Math.imul(state ^ (state >>> 15), 1 | state);
    next = (next + Math.imul(next ^ (next >>> 7), 61 | next)) ^ next;
    return ((next ^ (next >>> 14)) >>> 0) / 4294967296;
  };
}

export const capitalised = (text: string) => text.replace(/(^|\s)\w/g, (letter) => letter.toUpperCase());

/** For narrow places: of two things, the first. */
export const shortTitle = ({ title }: Category) => (title.length > 13 ? title.replace(/ & .*/, '') : title);

/** Prices end the way shops like them to. */
const roundToShopPrice = (price: number) =>
  price < 1000 ? Math.round(price / 50) * 50 - 1 : Math.round(price / 100) * 100 - 1;

/** Gift cards, memberships and bags are none: they need no parcel, and no voucher makes them cheaper. */
export const isGoods = ({ special }: Pick<Product, 'special'>) =>
  !special.isGiftCard && !special.isMembership && !special.isCarryBag;

/** Gift cards don't count: one costs what it is worth. */
export function lowestPrice(products: readonly Product[]) {
  const prices = products.filter(({ special }) => !special.isGiftCard).map(({ price }) => price);
  return `₹${Math.min(...prices).toLocaleString('en-IN')}`;
}

/** Of its page, behind `/in/en`. */
export const productPath = ({ categories, name, code }: Product) =>
  `/${categories[2].id}/${name.replace(/[^A-Za-z\d]+/g, '-')}/p/${code}`;

/** In percent, to the last decimal: 10.02 is more than 10. */
export const discountOf = ({ price, wasPrice }: Product) => (1 - price / wasPrice) * 100;
export const percentOff = (product: Product) => Math.floor(discountOf(product));

/** The colours of a style take turns: sorted by price, other products come between them. */
const DISCOUNTS = [0, 0.5, 0.2, 0, 0.4, 0.1];

interface StyleDetails extends Pick<Product, 'style' | 'concept' | 'categories'> {
  thing: StyleSpec;
  goods: Goods;
  brands: readonly string[];
  /** Some of those that suit the goods, unless it has its own. */
  colours?: readonly Colour[];
}

/** What a name says of the cloth. */
function findPrint(name: string, drawing: Drawing): Print | undefined {
  if (/striped/i.test(name)) return ['tee', 'sweater', 'towels'].includes(drawing) ? 'hooped' : 'striped';
  if (/checked/i.test(name)) return 'checked';
  if (/dotted|polka/i.test(name)) return 'dotted';
  return /printed|floral|block print/i.test(name) ? 'flowered' : undefined;
}

function createColours({ thing, goods, brands, colours: own, ...facts }: StyleDetails): Product[] {
  const { concept, categories, style } = facts;
  const [name, drawing = goods.drawing, material = goods.material, kind = goods.kind] = thing;
  const [from, to] = goods.price;
  const { sizes, praise, care } = KINDS[kind];
  const colours: readonly Colour[] = own ?? COLOURWAYS[goods.colourway];

  const roll = createRandom(`${concept} ${categories[2].id} ${name}`);
  const upTo = (limit: number) => Math.floor(roll() * limit);
  const pick = <One>(list: readonly One[]) => list[upTo(list.length)] as One;

  const brand = pick(brands);
  const fullPrice = from + (to - from) * (0.4 + 0.4 * roll());
  const forMembers = shops[concept].programme && roll() < 0.5;
  const firstDiscount = upTo(DISCOUNTS.length);
  const pricesOf = (at: number) => {
    const wasPrice = roundToShopPrice(fullPrice * (1 + (at % 4) * 0.1));
    const discount = DISCOUNTS[(firstDiscount + at) % DISCOUNTS.length] ?? 0;
    const price = discount ? roundToShopPrice(wasPrice * (1 - discount)) : wasPrice;
    return { price, wasPrice, memberPrice: forMembers ? Math.round(price * 0.92) : undefined };
  };
  const shared = {
    ...facts,
    name,
    brand,
    kind,
    material,
    care,
    description: `${material}, by ${brand}. ${pick(praise)}`,
  };
  const firstAge = upTo(120);
  // Neighbours in the range begin with different colours.
  const first = Number(style) * 11;
  const some = Math.min(colours.length, 3 + upTo(2));
  // A list should not end with the last colours of one thing: what has most of them goes before the others.
  const place = (roll() + (some < 4 ? 1 : 0)) / 2;
  return Array.from({ length: own?.length ?? some }, (_, at) => {
    const colour = colours[(first + at) % colours.length] as Colour;
    const code = `${style}${at + 1}`;
    const item: Item = [drawing, colour, findPrint(name, drawing)];
    // Lists show one colour of everything before they show the others, and those in the same order.
    const rank = at + place;
    const age = (firstAge + at * 37) % 120;
    // The largest sizes sell out first.
    const left = sizes.length - (roll() < 0.25 ? upTo(3) : 0);
    return {
      ...shared,
      ...pricesOf(at),
      code,
      item,
      colour: capitalised(colour),
      sizes: sizes.map((size, place) => ({
        // What comes in one size only goes by the colour's code.
        code: sizes.length > 1 ? `${code}${String(place + 1).padStart(2, '0')}` : code,
        size,
        stock: place < Math.max(left, 1) ? 1 + upTo(40) : 0,
      })),
      rating: Math.round((3.6 + roll() * 1.3) * 10) / 10,
      reviews: 3 + Math.floor(roll() ** 2 * 90),
      badge: age < 14 ? 'New' : rank < 0.03 ? 'Bestseller' : undefined,
      age,
      rank,
      pictures: VIEWS.map((view) => productPicture(item, view)),
      special: {},
    };
  });
}

export function createCatalogue(concept: ConceptKey, firstStyle: number, range: ShopRange) {
  const products: Product[] = [];
  let style = firstStyle;
  const departments = Object.entries(range).map(([id, { title, categories }]) => {
    const department: Category = { id, title, children: [] };
    for (const [key, { title, brands, goods }] of Object.entries(categories)) {
      const category: Category = { id: `${id}-${key}`, title, children: [] };
      department.children.push(category);
      for (const [key, one] of Object.entries(goods)) {
        const subCategory: Category = { id: `${category.id}-${key}`, title: one.title, children: [] };
        category.children.push(subCategory);
        const path = [department, category, subCategory] as const;
        const shared = { concept, categories: path, goods: one, brands };
        for (const named of one.styles) {
          const thing: StyleSpec = typeof named === 'string' ? [named] : named;
          products.push(...createColours({ ...shared, style: String(style++), thing }));
        }
        for (const { override: facts, ...sample } of getSamplesIn(concept, subCategory.id)) {
          const colours = createColours({ ...shared, ...sample });
          // Lists begin with others.
          products.push(...colours.map((each, at) => ({ ...each, rank: each.rank + 1, ...facts(each, at) })));
        }
      }
    }
    return department;
  });
  products.sort((one, other) => one.rank - other.rank);
  return { departments, products };
}
