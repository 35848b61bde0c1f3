/** Makes a shop's products from its range, the same at every start: chance is drawn from their names. */
import type { ConceptKey } from '@/config/settings';
import type { Colour } from '../pictures/colours';
import { type Item, VIEWS } from '../pictures/scenes';
import { productPicture } from '../services/pictures';
import { shops } from '../shops';
import { COLOURWAYS, KINDS } from './kinds';
import type { Goods, Range } from './range';

export interface Category {
  /** As in addresses: the parents' and the own part, joined by "-". */
  id: string;
  title: string;
  /** What its tiles show. */
  item: Item;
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
  /** Bestsellers first. */
  rank: number;
  pictures: readonly string[];
}

/** Numbers from 0 to 1 that depend on nothing but the text. */
export function dice(text: string) {
  let state = [...text].reduce((sum, letter) => Math.imul(sum ^ letter.charCodeAt(0), 16777619), 2166136261);
  return () => {
    state = (state + 0x6d2b79f5) | 0;
    let next = Math.imul(state ^ (state >>> 15), 1 | state);
    next = (next + Math.imul(next ^ (next >>> 7), 61 | next)) ^ next;
    return ((next ^ (next >>> 14)) >>> 0) / 4294967296;
  };
}

const capitalised = (text: string) => text.replace(/(^|\s)\w/g, (letter) => letter.toUpperCase());

/** Prices end the way shops like them to. */
const charming = (price: number) =>
  price < 1000 ? Math.round(price / 50) * 50 - 1 : Math.round(price / 100) * 100 - 1;

function productsOf(
  concept: ConceptKey,
  style: string,
  name: string,
  drawing: Goods['drawing'],
  { kind, price: [from, to], colourway, material }: Goods,
  brands: readonly string[],
  categories: Product['categories'],
): Product[] {
  const roll = dice(`${concept} ${categories[2].id} ${name}`);
  const pick = <One>(list: readonly One[]) => list[Math.floor(roll() * list.length)] as One;
  const { sizes, praise, care } = KINDS[kind];
  const brand = pick(brands);
  const wasPrice = charming(from + (to - from) * roll());
  const discount = roll() < 0.35 ? 0 : pick([0.1, 0.2, 0.2, 0.3, 0.4, 0.5]);
  const price = discount ? charming(wasPrice * (1 - discount)) : wasPrice;
  const memberPrice = shops[concept].programme && roll() < 0.5 ? Math.round(price * 0.92) : undefined;
  const age = Math.floor(roll() * 120);
  const sentence = pick(praise);
  const colours: readonly Colour[] = COLOURWAYS[colourway];
  const first = Math.floor(roll() * colours.length);
  const count = Math.min(colours.length, 3 + Math.floor(roll() * 2));
  return Array.from({ length: count }, (_, at) => {
    const colour = colours[(first + at) % colours.length] as Colour;
    const code = `${style}${at + 1}`;
    const item = [drawing, colour] as const;
    const rank = roll();
    return {
      code,
      style,
      concept,
      name,
      brand,
      categories,
      item,
      colour: capitalised(colour),
      price,
      wasPrice,
      memberPrice,
      sizes: sizes.map((size, place) => ({
        code: `${code}${String(place + 1).padStart(2, '0')}`,
        size,
        stock: roll() < 0.12 && sizes.length > 1 ? 0 : 1 + Math.floor(roll() ** 2 * 40),
      })),
      rating: Math.round((3.6 + roll() * 1.3) * 10) / 10,
      reviews: Math.floor(roll() ** 3 * 900),
      material,
      care,
      description: `${name} in ${material.toLowerCase()}, by ${brand}. ${sentence}`,
      badge: age < 14 ? 'New' : rank < 0.07 ? 'Bestseller' : undefined,
      age,
      rank,
      pictures: VIEWS.map((view) => productPicture(item, view)),
    };
  });
}

export function stock(concept: ConceptKey, shopDigit: number, range: Range) {
  const products: Product[] = [];
  let styles = 0;
  const departments = Object.entries(range).map(([departmentKey, { title, categories }]) => {
    const department: Category = { id: departmentKey, title, item: ['gift', 'multicolour'], children: [] };
    for (const [categoryKey, { title, brands, goods }] of Object.entries(categories)) {
      const category: Category = {
        ...department,
        id: `${departmentKey}-${categoryKey}`,
        title,
        children: [],
      };
      department.children.push(category);
      for (const [key, one] of Object.entries(goods)) {
        const subCategory: Category = {
          ...category,
          id: `${category.id}-${key}`,
          title: one.title,
          children: [],
        };
        category.children.push(subCategory);
        const path = [department, category, subCategory] as const;
        const made = one.styles.flatMap((style) => {
          const [name, drawing] = typeof style === 'string' ? [style, one.drawing] : style;
          return productsOf(concept, `${shopDigit}${1000 + ++styles}`, name, drawing, one, brands, path);
        });
        subCategory.item = made[0]?.item ?? subCategory.item;
        products.push(...made);
      }
      category.item = category.children[0]?.item ?? category.item;
    }
    department.item = department.children[0]?.item ?? department.item;
    return department;
  });
  products.sort((one, other) => one.rank - other.rank);
  return { departments, products };
}
