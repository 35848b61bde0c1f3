/** What a basket holds, what may go into it, and what it comes to. */
import { findProduct } from '../catalogue';
import type { Product } from '../catalogue/products';
import type { Entry, Shopper } from '../shoppers';
import { type Cart, world } from '../world';
import { comboSaving, priceFor } from './prices';
import { inStock } from './stock';

/** Pieces of one size in one order. */
const MOST = 5;
export const DELIVERY = { price: 49, freeFrom: 999 };

/** Entries with their products and what one piece costs this shopper; a code that the catalogue lost is left out. */
export const linesOf = (entries: readonly Entry[], shopper?: Shopper) =>
  entries.flatMap(({ code, quantity }) => {
    const product = findProduct(code);
    const size = product?.sizes.find((one) => one.code === code);
    if (!product || !size) return [];
    return [{ product, size, quantity, price: priceFor(product, shopper) }];
  });
export type Line = ReturnType<typeof linesOf>[number];

/** `mrp` − `discounts` − `membership` + `delivery` = `total`, for baskets and for orders. */
export function sumsOf(entries: readonly Entry[], shopper?: Shopper) {
  const lines = linesOf(entries, shopper);
  const sum = (of: (line: Line) => number) =>
    lines.reduce((total, line) => total + of(line) * line.quantity, 0);
  const mrp = sum(({ price }) => price.mrp);
  const combos = lines.reduce(
    (total, { product, price, quantity }) => total + comboSaving(product, price.value, quantity),
    0,
  );
  const value = sum(({ price }) => price.value) - combos;
  const membership = sum(({ price }) => price.membership);
  const delivery = value >= DELIVERY.freeFrom ? 0 : DELIVERY.price;
  return { mrp, discounts: mrp - membership - value, membership, delivery, total: value + delivery };
}

export const unitsIn = (entries: readonly Entry[]) =>
  entries.reduce((sum, { quantity }) => sum + quantity, 0);

/** Of one size in one order, whatever is in stock. */
export const limitOf = ({ special }: Product) => special.limit ?? MOST;
export const mostOf = ({ product, size }: Pick<Line, 'product' | 'size'>) =>
  Math.min(limitOf(product), inStock(size));

/** Puts so many more of a size into the cart, or fewer. Says what is against it; then the cart stays as it was. */
export function change({ entries }: Cart, code: string, by: number) {
  const [line] = linesOf([{ code, quantity: 0 }]);
  if (!line) return 'unknown';
  if (by > 0 && line.product.special.sellsOut) world.soldOut.add(code);
  const entry = entries.find((one) => one.code === code);
  const quantity = (entry?.quantity ?? 0) + by;
  if (by > 0 && !inStock(line.size)) return 'sold out';
  if (by > 0 && quantity > mostOf(line)) return 'limit';
  if (!entry) entries.push({ code, quantity });
  else if (quantity > 0) entry.quantity = quantity;
  else entries.splice(entries.indexOf(entry), 1);
  return undefined;
}
