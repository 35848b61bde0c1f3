/** How a shop's range is written down: departments hold categories, and categories hold goods. */
import type { Drawing } from '../pictures/drawings';
import type { COLOURWAYS, KINDS } from './kinds';

/** A style's name; with a drawing where it looks different from the others. */
type Style = string | readonly [name: string, drawing: Drawing];

export const goods = (
  title: string,
  drawing: Drawing,
  kind: keyof typeof KINDS,
  price: readonly [from: number, to: number],
  colourway: keyof typeof COLOURWAYS,
  material: string,
  styles: readonly Style[],
) => ({ title, drawing, kind, price, colourway, material, styles });
export type Goods = ReturnType<typeof goods>;

/** Keys are the parts of the categories' ids: `women-ethnic-kurtas`. */
export type Range = Record<
  string,
  {
    title: string;
    categories: Record<string, { title: string; brands: readonly string[]; goods: Record<string, Goods> }>;
  }
>;
