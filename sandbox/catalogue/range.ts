/** How a shop's range is written down: departments hold categories, and categories hold goods. */
import type { Drawing } from '../pictures/drawings';
import type { COLOURWAYS, KINDS } from './kinds';

/** Its name, and what else sets it apart from the others beside it. */
export type StyleSpec = readonly [
  name: string,
  drawing?: Drawing,
  material?: string,
  kind?: keyof typeof KINDS,
];

export const defineGoods = (
  title: string,
  drawing: Drawing,
  kind: keyof typeof KINDS,
  price: readonly [from: number, to: number],
  colourway: keyof typeof COLOURWAYS,
  material: string,
  styles: readonly (string | StyleSpec)[],
) => ({ title, drawing, kind, price, colourway, material, styles });
export type Goods = ReturnType<typeof defineGoods>;

/** Keys are the parts of the categories' ids: `women-ethnic-kurtas`. */
export type ShopRange = Record<
  string,
  {
    title: string;
    categories: Record<string, { title: string; brands: readonly string[]; goods: Record<string, Goods> }>;
  }
>;
