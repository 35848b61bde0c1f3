/** What a basket holds, what may go into it, and what it comes to. */
import { findProduct } from '../catalogue';
import type { Product } from '../catalogue/products';
import type { Entry, Receiver, Shopper } from '../shoppers';
import { type Cart, world } from '../world';
import { comboSaving, priceFor } from './prices';
import { inStock } from './stock';

/** Pieces of one size in one order. */
const MOST = 5;
/** Parcels travel free from this sum on; the van, which brings furniture, never does. */
export const DELIVERY = { price: 49, freeFrom: 999, van: 499 };

/**
 * Entries with their products and what they cost this shopper; a code that the catalogue lost is left out. For each
 * line `mrp` − `discounts` − `membership` = `total`.
 */
export const linesOf = (entries: readonly Entry[], shopper?: Shopper) =>
  entries.flatMap(({ code, quantity, receiver }) => {
    const product = findProduct(code);
    const size = product?.sizes.find((one) => one.code === code);
    if (!product || !size) return [];
    const price = priceFor(product, shopper);
    const mrp = price.mrp * quantity;
    const membership = price.membership * quantity;
    const total = price.value * quantity - comboSaving(product, price.value, quantity);
    const discounts = mrp - membership - total;
    return [{ product, size, quantity, receiver, price, mrp, membership, discounts, total }];
  });
export type Line = ReturnType<typeof linesOf>[number];

const sumOf = (lines: readonly Line[], of: 'mrp' | 'discounts' | 'membership' | 'total') =>
  lines.reduce((sum, line) => sum + line[of], 0);

/** `mrp` − `discounts` − `membership` + `delivery` + `van` = `total`, for baskets and for orders. */
export function sumsOf(entries: readonly Entry[], shopper?: Shopper) {
  const lines = linesOf(entries, shopper);
  const parcels = lines.filter(({ product: { special } }) => !special.isGiftCard && !special.delivery);
  const missing = parcels.length ? Math.max(0, DELIVERY.freeFrom - sumOf(parcels, 'total')) : 0;
  const delivery = missing ? DELIVERY.price : 0;
  const van = lines.some(({ product }) => product.special.delivery) ? DELIVERY.van : 0;
  return {
    mrp: sumOf(lines, 'mrp'),
    discounts: sumOf(lines, 'discounts'),
    membership: sumOf(lines, 'membership'),
    delivery,
    van,
    total: sumOf(lines, 'total') + delivery + van,
    /** How much more makes delivery free. */
    missing,
  };
}

export const unitsIn = (entries: readonly Entry[]) =>
  entries.reduce((sum, { quantity }) => sum + quantity, 0);

/** Of one size in one order, whatever is in stock. */
export const limitOf = ({ special }: Product) => special.limit ?? MOST;
export const mostOf = ({ product, size }: Pick<Line, 'product' | 'size'>) =>
  Math.min(limitOf(product), inStock(size));

/**
 * Puts so many more of a size into the cart, or fewer. Says what is against it; then the cart stays as it was. Gift
 * cards for different people stay apart.
 */
export function change({ entries }: Cart, code: string, by: number, receiver?: Receiver) {
  const [line] = linesOf([{ code, quantity: 0 }]);
  if (!line) return 'unknown';
  if (by > 0 && line.product.special.sellsOut) world.soldOut.add(code);
  const entry = receiver ? undefined : entries.find((one) => one.code === code && !one.receiver);
  const quantity = (entry?.quantity ?? 0) + by;
  if (by > 0 && !inStock(line.size)) return 'sold out';
  if (by > 0 && quantity > mostOf(line)) return 'limit';
  if (!entry) entries.push({ code, quantity, ...(receiver && { receiver }) });
  else if (quantity > 0) entry.quantity = quantity;
  else entries.splice(entries.indexOf(entry), 1);
  return undefined;
}
