/** The contents and totals of carts and orders, and the limits for changes to a cart. */
import type { PerConcept } from '@/config/settings';
import { findProduct } from '../catalogue';
import { isRegularProduct, type Product } from '../catalogue/products';
import { type Cart, sandboxData } from '../sandboxData';
import type { Entry, OrderTerms, Receiver } from '../shoppers';
import { isLargeCity } from './cities';
import { addMembershipsFromCart, type Buyer } from './membership';
import { getBankDiscount, PAY_ON_DELIVERY } from './payment';
import { getComboSaving, getPrice } from './prices';
import { getStock } from './stock';
import { evaluateVouchers } from './vouchers';

/** Limit for one size in one order, unless the product has its own. */
const MAX_PIECES_PER_SIZE = 5;
/**
 * Delivery charges in rupees. A parcel costs `parcel`, but is free for orders of `freeFrom` or more, for members, and
 * for pickup in a store. The shop's own van, which delivers furniture, always costs `van`, or `vanFarAway` outside
 * large cities.
 */
export const DELIVERY_CHARGES = { parcel: 49, freeFrom: 999, van: 499, vanFarAway: 899 };
/** Fee in rupees for payment on delivery. */
export const PAY_ON_DELIVERY_FEE = 39;
/** Fee in rupees for each order. Auralis shows it, but doesn't charge it. */
const PLATFORM_FEE: Partial<PerConcept<number>> = { auralis: 0, torvo: 9 };

/** Adds product, size and price to each entry. Leaves out entries whose code isn't in the catalogue. */
function toPricedEntries(entries: readonly Entry[], shopper?: Buyer) {
  const buyer = addMembershipsFromCart(entries, shopper);
  return entries.flatMap(({ code, quantity, receiver }, entryNumber) => {
    const product = findProduct(code);
    const size = product?.sizes.find((size) => size.code === code);
    if (!product || !size) return [];
    return { entryNumber, product, size, quantity, receiver, price: getPrice(product, buyer) };
  });
}
type PricedEntry = ReturnType<typeof toPricedEntries>[number];

interface LineOptions {
  quantity: number;
  /** Amount by which a combo reduces the price of these pieces. */
  saving?: number;
  /** Identifies the combo that these pieces belong to, if other entries belong to it too. */
  comboId?: string;
}

/**
 * Creates a row of the basket from an entry, or from some of its pieces. In each line, `totalMrp` − `otherDiscount` −
 * `memberDiscount` = `total`.
 */
const createLine = (entry: PricedEntry, { quantity, saving = 0, comboId }: LineOptions) => {
  const totalMrp = entry.price.mrp * quantity;
  const memberDiscount = entry.price.memberDiscount * quantity;
  const total = entry.price.value * quantity - saving;
  return {
    ...entry,
    quantity,
    totalMrp,
    memberDiscount,
    otherDiscount: totalMrp - memberDiscount - total,
    total,
    comboId,
  };
};
export type Line = ReturnType<typeof createLine>;

/**
 * Lists the pieces of a combo, in which the cheaper piece of each pair is half price. Returns one element per piece,
 * the most expensive first: elements 0 and 1 are a pair, 2 and 3 the next. Each element is the entry that the piece
 * belongs to.
 *
 * If the number of pieces is odd, leaves out one piece of the entry with the highest quantity. Otherwise, an
 * entry with a single piece could drop out of the combo.
 */
function listPairedPieces(entries: readonly PricedEntry[]) {
  const oddPieceCount = countPieces(entries) % 2;
  const [entryWithMostPieces] = entries.toSorted((one, other) => other.quantity - one.quantity);
  const pieces = entries.flatMap((entry) => {
    const pairedQuantity = entry === entryWithMostPieces ? entry.quantity - oddPieceCount : entry.quantity;
    return Array<PricedEntry>(pairedQuantity).fill(entry);
  });
  return pieces.sort((one, other) => other.price.value - one.price.value);
}

/** Creates the line of a combo whose pairs are all within one entry. A piece without a partner stays in this line. */
const createSingleEntryComboLine = (entry: PricedEntry) => {
  const { product, quantity, price } = entry;
  return createLine(entry, { quantity, saving: getComboSaving(product, price.value, quantity) });
};

/**
 * Creates the lines of an entry that forms pairs with other entries, which are other sizes or colours of the style. If
 * one of its pieces has no partner, this piece gets its own line.
 */
function createMixedComboLines(entry: PricedEntry, entriesOfStyle: readonly PricedEntry[]) {
  const { product, quantity, price } = entry;
  const pairedPieces = listPairedPieces(entriesOfStyle);
  const pairedQuantity = pairedPieces.filter((piece) => piece === entry).length;
  // The cheaper piece of each pair is half price. It is always the second one, because the list is sorted.
  const halfPricePieces = pairedPieces.filter((_, index) => index % 2 === 1);
  const halfPriceQuantity = halfPricePieces.filter((piece) => piece === entry).length;
  const savingPerPair = getComboSaving(product, price.value, 2);
  const saving = halfPriceQuantity * savingPerPair;
  const lines: Line[] = [];
  if (pairedQuantity > 0)
    lines.push(createLine(entry, { quantity: pairedQuantity, saving, comboId: product.style }));
  if (pairedQuantity < quantity) lines.push(createLine(entry, { quantity: quantity - pairedQuantity }));
  return lines;
}

/**
 * Creates the lines of an entry whose product is a combo: two pieces of the same style form a pair, and the second one
 * is half price.
 */
function createComboLines(entry: PricedEntry, allEntries: readonly PricedEntry[]) {
  const entriesOfStyle = allEntries.filter(({ product }) => product.style === entry.product.style);
  return entriesOfStyle.length === 1
    ? [createSingleEntryComboLine(entry)]
    : createMixedComboLines(entry, entriesOfStyle);
}

/**
 * Creates the rows of the basket or an order. Lines with the same `comboId` belong to the same combo. An entry has two
 * lines if one of its pieces isn't part of the combo.
 */
export function createLines(entries: readonly Entry[], shopper?: Buyer): Line[] {
  const pricedEntries = toPricedEntries(entries, shopper);
  return pricedEntries.flatMap((entry) =>
    entry.product.special.isCombo
      ? createComboLines(entry, pricedEntries)
      : [createLine(entry, { quantity: entry.quantity })],
  );
}

const sumLines = (lines: readonly Line[], field: 'totalMrp' | 'otherDiscount' | 'memberDiscount' | 'total') =>
  lines.reduce((sum, line) => sum + line[field], 0);
export const roundToPaisa = (amount: number) => Math.round(amount * 100) / 100;

/** Charges in rupees. A charge is undefined if it doesn't apply, and 0 if it is free. */
interface Charges {
  /** Delivery of parcels. */
  parcelCharge?: number;
  /** Delivery by the shop's own van, which brings furniture. */
  vanCharge?: number;
  platformFee?: number;
  /** Amount by which the order is too small for free delivery of its parcels. 0 if delivery is free. */
  missingForFreeDelivery: number;
}

/** Calculates the charges for delivery, and the platform fee. There are none for purchases in a store. */
function calculateCharges(
  lines: readonly Line[],
  { pincode, isCollected, visitedStoreCode }: OrderTerms,
  shopper?: Buyer,
): Charges {
  // Gift cards, memberships and carry bags need no delivery.
  const linesToDeliver = lines.filter(({ product }) => isRegularProduct(product));
  const [firstLine] = linesToDeliver;
  if (!firstLine || visitedStoreCode) return { missingForFreeDelivery: 0 };
  const { concept } = firstLine.product;
  const parcels = linesToDeliver.filter(({ product }) => !product.special.vanDelivery);
  const areParcelsFree = !parcels.length || isCollected || shopper?.memberOf.includes(concept);
  const missingForFreeDelivery = areParcelsFree
    ? 0
    : Math.max(0, DELIVERY_CHARGES.freeFrom - sumLines(parcels, 'total'));
  // The van's charge ignores `isCollected`, because shops with furniture don't offer collection.
  const isFarAway = pincode && !isLargeCity(pincode);
  const parcelCharge = missingForFreeDelivery > 0 ? DELIVERY_CHARGES.parcel : 0;
  const vanCharge = isFarAway ? DELIVERY_CHARGES.vanFarAway : DELIVERY_CHARGES.van;
  const needsVan = linesToDeliver.length > parcels.length;
  return {
    parcelCharge: parcels.length ? parcelCharge : undefined,
    vanCharge: needsVan ? vanCharge : undefined,
    platformFee: PLATFORM_FEE[concept],
    missingForFreeDelivery,
  };
}

/**
 * Calculates the totals of a cart or an order in rupees, exact to the paisa: `mrp` − `discounts` − `memberDiscount` −
 * `vouchers` − `memberVouchers` − `points` − `credit` − `giftCards` − `bankOffer` + `payOnDeliveryFee` + `parcelCharge`
 * + `vanCharge` + `platformFee` = `total`.
 */
export function calculateTotals(entries: readonly Entry[], shopper?: Buyer, terms: OrderTerms = {}) {
  const buyer = addMembershipsFromCart(entries, shopper);
  const lines = createLines(entries, buyer);
  const { voucherCodes, bankOfferKey, payMode, paidWith } = terms;
  // Vouchers that earn credit don't reduce this order.
  const discountVouchers = evaluateVouchers(voucherCodes, lines, buyer).filter(
    ({ kind }) => kind !== 'credit',
  );
  const sumValues = (vouchers: typeof discountVouchers) =>
    roundToPaisa(vouchers.reduce((sum, { value }) => sum + value, 0));
  const voucherDiscount = sumValues(discountVouchers.filter(({ forMembers }) => !forMembers));
  const memberVoucherDiscount = sumValues(discountVouchers.filter(({ forMembers }) => forMembers));
  const charges = calculateCharges(lines, terms, buyer);
  const { parcelCharge = 0, vanCharge = 0, platformFee = 0 } = charges;

  let unpaid = roundToPaisa(
    sumLines(lines, 'total') -
      voucherDiscount -
      memberVoucherDiscount +
      parcelCharge +
      vanCharge +
      platformFee,
  );
  /** Reduces `unpaid` by the available amount, but not below 0. Returns the amount that was used. */
  const pay = (availableAmount = 0) => {
    const paid = roundToPaisa(Math.min(availableAmount, unpaid));
    unpaid = roundToPaisa(unpaid - paid);
    return paid;
  };
  // The order matters, because each of these can only pay what the ones before it have left.
  const points = pay(paidWith?.points);
  const credit = pay(paidWith?.credit);
  const giftCards = pay(paidWith?.giftCards?.reduce((sum, { balance }) => sum + balance, 0));
  const bankDiscount = pay(getBankDiscount(bankOfferKey, unpaid));
  const payOnDeliveryFee = payMode === PAY_ON_DELIVERY && unpaid > 0 ? PAY_ON_DELIVERY_FEE : 0;
  return {
    mrp: sumLines(lines, 'totalMrp'),
    discounts: sumLines(lines, 'otherDiscount'),
    memberDiscount: sumLines(lines, 'memberDiscount'),
    vouchers: voucherDiscount,
    memberVouchers: memberVoucherDiscount,
    points,
    credit,
    giftCards,
    bankOffer: bankDiscount,
    payOnDeliveryFee,
    ...charges,
    total: roundToPaisa(unpaid + payOnDeliveryFee),
  };
}

export const countPieces = (entries: readonly Pick<Entry, 'quantity'>[]) =>
  entries.reduce((sum, { quantity }) => sum + quantity, 0);

/** Returns how many pieces of one size an order may contain, even if more are in stock. */
export const getOrderLimit = ({ special }: Product) => special.limit ?? MAX_PIECES_PER_SIZE;
/** Returns how many pieces of a size the shopper can order now. */
export const getMaxQuantity = ({ product, size }: Pick<Line, 'product' | 'size'>) =>
  Math.min(getOrderLimit(product), getStock(size));

/** Reason why an entry can't be ordered. */
type EntryProblem = 'sold out' | 'too few left' | 'limit';

function findQuantityProblem({ product, size, quantity }: PricedEntry): EntryProblem | undefined {
  const stock = getStock(size);
  if (!stock) return 'sold out';
  if (quantity > stock) return 'too few left';
  return quantity > getOrderLimit(product) ? 'limit' : undefined;
}

/** Returns the entries that the shopper can't order as they are, each with the reason. */
export const findEntryProblems = (entries: readonly Entry[]) =>
  toPricedEntries(entries).flatMap((entry) => {
    const problem = findQuantityProblem(entry);
    return problem ? { entryNumber: entry.entryNumber, problem } : [];
  });

/** Reason why a quantity can't be changed. "unknown" means that the shop doesn't sell the product. */
type ChangeProblem = 'unknown' | 'sold out' | 'limit';

/**
 * Sets the quantity of an entry. Adds the entry if it is new, and removes it if the quantity is 0. If this isn't
 * possible, leaves the cart unchanged and returns the reason.
 */
export function setQuantity({ entries }: Cart, entry: Entry, quantity: number): ChangeProblem | undefined {
  const [pricedEntry] = toPricedEntries([entry]);
  if (!pricedEntry) return 'unknown';
  if (quantity > entry.quantity) {
    const { product, size } = pricedEntry;
    if (sandboxData.discontinued.has(product.code)) return 'unknown';
    // The shop had this sample product in stock until now. It always sells out just before a shopper adds it.
    if (product.special.sellsOutWhenAdded) sandboxData.soldOut.add(entry.code);
    if (!getStock(size)) return 'sold out';
    if (quantity > getMaxQuantity(pricedEntry)) return 'limit';
  }
  entry.quantity = quantity;
  const index = entries.indexOf(entry);
  const isNew = index < 0;
  if (isNew && quantity > 0) entries.push(entry);
  if (!isNew && quantity < 1) entries.splice(index, 1);
  return undefined;
}

/**
 * Adds pieces of a size to the cart, or removes them if the difference is negative. `receiver` is the person who gets a
 * gift card.
 */
export function changeQuantityBy(cart: Cart, code: string, difference: number, receiver?: Receiver) {
  // Each gift card is a new entry, because it has its own receiver.
  if (receiver) return setQuantity(cart, { code, quantity: 0, receiver }, difference);
  const existingEntry = cart.entries.find((entry) => entry.code === code && !entry.receiver);
  const entry = existingEntry ?? { code, quantity: 0 };
  return setQuantity(cart, entry, entry.quantity + difference);
}
