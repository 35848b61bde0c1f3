/** What a basket holds, what may go into it, and what it comes to. */
import type { PerConcept } from '@/config/settings';
import { findProduct } from '../catalogue';
import { isGoods, type Product } from '../catalogue/products';
import type { Entry, OrderTerms, Receiver } from '../shoppers';
import { type Cart, world } from '../world';
import { type Buyer, buyerOf } from './membership';
import { ON_DELIVERY, worthOfOffer } from './payment';
import { isLarge } from './places';
import { getComboSaving, priceFor } from './prices';
import { inStock } from './stock';
import { appliedTo } from './vouchers';

/** Pieces of one size in one order. */
const MAX_PIECES_PER_SIZE = 5;
/** Parcels travel free from this sum on, to a store, and always for members; the van, which brings furniture, never does. */
export const DELIVERY = { price: 49, freeFrom: 999, van: 499, vanFar: 899 };
export const AT_THE_DOOR = 39;
/** Some shops have none; Auralis waives its own. */
const PLATFORM_FEE: Partial<PerConcept<number>> = { auralis: 0, torvo: 9 };

/** Entries with their products; a code that the catalogue lost is left out. */
function toPricedEntries(entries: readonly Entry[], shopper?: Buyer) {
  const buyer = buyerOf(entries, shopper);
  return entries.flatMap(({ code, quantity, receiver }, entryNumber) => {
    const product = findProduct(code);
    const size = product?.sizes.find((one) => one.code === code);
    return product && size
      ? [{ entryNumber, product, size, quantity, receiver, price: priceFor(product, buyer) }]
      : [];
  });
}
type PricedEntry = ReturnType<typeof toPricedEntries>[number];

/** For each line `mrp` − `discounts` − `membership` = `total`. */
const createLine = (piece: PricedEntry, quantity: number, saving = 0, combo?: string) => {
  const mrp = piece.price.mrp * quantity;
  const membership = piece.price.membership * quantity;
  const total = piece.price.value * quantity - saving;
  return { ...piece, quantity, mrp, membership, discounts: mrp - membership - total, total, combo };
};
export type Line = ReturnType<typeof createLine>;

/** Of two of a style the cheaper one costs half, in whatever sizes and colours; an odd one stays alone. */
function createComboLines(piece: PricedEntry, pieces: readonly PricedEntry[]) {
  const { product, quantity, price } = piece;
  const same = pieces.filter((one) => one.product.style === product.style);
  if (same.length === 1) return [createLine(piece, quantity, getComboSaving(product, price.value, quantity))];
  const odd = unitsIn(same) % 2;
  const [most] = same.toSorted((one, other) => other.quantity - one.quantity);
  const paired = same
    .flatMap((one) => Array<PricedEntry>(one.quantity - (one === most ? odd : 0)).fill(one))
    .sort((one, other) => other.price.value - one.price.value);
  const own = paired.filter((one) => one === piece).length;
  const halved = paired.filter((one, at) => at % 2 && one === piece).length;
  return [
    ...(own ? [createLine(piece, own, halved * getComboSaving(product, price.value, 2), product.style)] : []),
    ...(own < quantity ? [createLine(piece, quantity - own)] : []),
  ];
}

/** What the shopper sees as rows. Lines of one `combo` belong together; two lines may share an entry. */
export function linesOf(entries: readonly Entry[], shopper?: Buyer): Line[] {
  const pieces = toPricedEntries(entries, shopper);
  return pieces.flatMap((piece) =>
    piece.product.special.isCombo ? createComboLines(piece, pieces) : [createLine(piece, piece.quantity)],
  );
}

const sumLines = (lines: readonly Line[], of: 'mrp' | 'discounts' | 'membership' | 'total') =>
  lines.reduce((sum, line) => sum + line[of], 0);
export const toPaisa = (amount: number) => Math.round(amount * 100) / 100;

interface Charges {
  delivery?: number;
  van?: number;
  fee?: number;
  /** How much more makes delivery free. */
  missing: number;
}

/** A charge that doesn't apply is undefined, one of 0 is free. */
function calculateCharges(
  lines: readonly Line[],
  { pincode, isCollected, inStore }: OrderTerms,
  shopper?: Buyer,
): Charges {
  const goods = lines.filter(({ product }) => isGoods(product));
  const [first] = goods;
  if (!first || inStore) return { missing: 0 };
  const { concept } = first.product;
  const parcels = goods.filter(({ product }) => !product.special.delivery);
  const isFree = !parcels.length || isCollected || shopper?.memberOf.includes(concept);
  const missing = isFree ? 0 : Math.max(0, DELIVERY.freeFrom - sumLines(parcels, 'total'));
  const van = pincode && !isLarge(pincode) ? DELIVERY.vanFar : DELIVERY.van;
  return {
    delivery: parcels.length ? missing && DELIVERY.price : undefined,
    van: goods.length > parcels.length ? van : undefined,
    fee: PLATFORM_FEE[concept],
    missing,
  };
}

/**
 * For baskets and for orders, to the paisa: `mrp` − `discounts` − `membership` − `vouchers` − `memberVouchers` −
 * `points` − `credit` − `giftCards` − `bankOffer` + `atTheDoor` + `delivery` + `van` + `fee` = `total`.
 */
export function sumsOf(entries: readonly Entry[], shopper?: Buyer, terms: OrderTerms = {}) {
  const buyer = buyerOf(entries, shopper);
  const lines = linesOf(entries, shopper);
  const applied = appliedTo(terms.vouchers, lines, buyer).filter(({ kind }) => kind !== 'credit');
  const worth = (vouchers: typeof applied) => toPaisa(vouchers.reduce((sum, { value }) => sum + value, 0));
  const vouchers = worth(applied.filter(({ forMembers }) => !forMembers));
  const memberVouchers = worth(applied.filter(({ forMembers }) => forMembers));
  const charges = calculateCharges(lines, terms, buyer);
  const { delivery = 0, van = 0, fee = 0 } = charges;

  let left = toPaisa(sumLines(lines, 'total') - vouchers - memberVouchers + delivery + van + fee);
  const pay = (amount = 0) => {
    const paid = toPaisa(Math.min(amount, left));
    left = toPaisa(left - paid);
    return paid;
  };
  const points = pay(terms.paidWith?.points);
  const credit = pay(terms.paidWith?.credit);
  const giftCards = pay(terms.paidWith?.giftCards?.reduce((sum, { balance }) => sum + balance, 0));
  const bankOffer = pay(worthOfOffer(terms.bankOffer, left));
  const atTheDoor = terms.payMode === ON_DELIVERY && left > 0 ? AT_THE_DOOR : 0;
  return {
    mrp: sumLines(lines, 'mrp'),
    discounts: sumLines(lines, 'discounts'),
    membership: sumLines(lines, 'membership'),
    ...{ vouchers, memberVouchers, points, credit, giftCards, bankOffer, atTheDoor, ...charges },
    total: toPaisa(left + atTheDoor),
  };
}

export const unitsIn = (entries: readonly Pick<Entry, 'quantity'>[]) =>
  entries.reduce((sum, { quantity }) => sum + quantity, 0);

/** Of one size in one order, whatever is in stock. */
export const limitOf = ({ special }: Product) => special.limit ?? MAX_PIECES_PER_SIZE;
export const mostOf = ({ product, size }: Pick<Line, 'product' | 'size'>) =>
  Math.min(limitOf(product), inStock(size));

type Problem = 'sold out' | 'too few left' | 'limit';

function findProblem({ product, size, quantity }: PricedEntry): Problem | undefined {
  const stock = inStock(size);
  if (!stock) return 'sold out';
  if (quantity > stock) return 'too few left';
  return quantity > limitOf(product) ? 'limit' : undefined;
}

/** What keeps a basket from being bought, by the number of the entry. */
export const problemsIn = (entries: readonly Entry[]) =>
  toPricedEntries(entries).flatMap((piece) => {
    const problem = findProblem(piece);
    return problem ? [{ entryNumber: piece.entryNumber, problem }] : [];
  });

/** Says what is against so many; then the cart stays as it was. Without any, entries behind it move up. */
export function setQuantity({ entries }: Cart, entry: Entry, quantity: number) {
  const [piece] = toPricedEntries([entry]);
  if (!piece) return 'unknown';
  if (quantity > entry.quantity) {
    if (world.withdrawn.has(piece.product.code)) return 'unknown';
    if (piece.product.special.sellsOut) world.soldOut.add(entry.code);
    if (!inStock(piece.size)) return 'sold out';
    if (quantity > mostOf(piece)) return 'limit';
  }
  entry.quantity = quantity;
  const at = entries.indexOf(entry);
  if (at < 0 && quantity > 0) entries.push(entry);
  if (at >= 0 && quantity < 1) entries.splice(at, 1);
  return undefined;
}

/** Puts so many more of a size into the cart, or fewer. Gift cards for different people stay apart. */
export function change(cart: Cart, code: string, by: number, receiver?: Receiver) {
  const same = receiver ? undefined : cart.entries.find((one) => one.code === code && !one.receiver);
  const entry = same ?? { code, quantity: 0, ...(receiver && { receiver }) };
  return setQuantity(cart, entry, entry.quantity + by);
}
