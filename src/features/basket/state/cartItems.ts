/** The rows of a basket as its pages show them. */
import { PREFIX_URL } from '@/config/appConstants';
import { getFormattedPrice } from '@/services/amounts';
import { toList, toRecordList } from '@/services/records';
import type { CartAnswerEntry, CartAnswerProduct } from './cartAnswer';
import { type CartEntryError, getCartItemErrorMessage } from './cartErrors';

/** Of one product in one order, where the services set no limit. */
const DEFAULT_ORDER_LIMIT = 10;

export interface CartItemImages {
  product?: string;
  carousel?: string;
}

const IMAGE_TYPES = new Map<string | undefined, keyof CartItemImages>([
  ['basketProduct', 'product'],
  ['carouselAndroidHigher', 'product'],
  ['carouselAndroidLower', 'product'],
  ['carouselRect', 'carousel'],
  ['kvnMobileProductRect', 'carousel'],
]);

function getCartItemImages(images: CartAnswerProduct['images']) {
  const found: CartItemImages = {};
  for (const { format, url } of toRecordList(images)) {
    const place = IMAGE_TYPES.get(format);
    if (place) found[place] = url;
  }
  return found;
}

const getCartItemConcept = ({ code = '', name = '', imageUrl }: CartAnswerProduct['concept'] = {}) => ({
  code,
  name,
  imageUrl: imageUrl ? `https://${imageUrl.replace(/^(https:)?\/+/, '')}` : '',
});

/** A promotion names the price of the whole row, other rows that of one piece. */
function getItemPrice(line: CartAnswerEntry) {
  const basePrice = getFormattedPrice(line.basePrice?.value);
  const totalPrice = getFormattedPrice(line.totalPrice?.value);
  const isWhole = line.multiProductPromotion || line.promotionApplied;
  const mrp = isWhole ? basePrice : getFormattedPrice(basePrice * (line.quantity ?? 0));
  const savings = getFormattedPrice(Math.max(0, mrp - totalPrice));
  return { basePrice, totalPrice, mrp, offerPrice: totalPrice, savings };
}

/**
 * What a row is known by over every change of the basket. Its number is not: that is its place among the others. A
 * product of a combo has its combo's in front, since it may stand alone as well.
 */
function createRowKey(line: CartAnswerEntry, before: readonly CartAnswerEntry[]) {
  const nameOf = ({ multiProductPromotion, productPromoMsg, product, receiverEmail }: CartAnswerEntry) =>
    (multiProductPromotion ? ['combo', productPromoMsg] : [product?.code, receiverEmail]).join(' ').trim();
  const name = nameOf(line);
  const twins = before.filter((other) => nameOf(other) === name).length;
  return twins ? `${name} ${twins + 1}` : name;
}

interface RowPosition {
  key: string;
  /** Position among the basket's rows; an item of a combo has its combo's. */
  cartEntryIndex: number;
}

const toCommonFields = (line: CartAnswerEntry, place: RowPosition) => ({
  ...place,
  ...getItemPrice(line),
  appliedVoucherData: toList(line.appliedVoucherData),
  deliveryEstimateTatData: line.deliveryEstimateTatData ?? {},
});

function toCartItem(line: CartAnswerEntry, errors: readonly CartEntryError[], place: RowPosition) {
  const { product = {}, entryNumber = -1 } = line;
  const [variant] = toRecordList(product.variants);
  const number = entryNumber < 0 ? null : entryNumber;
  return {
    ...toCommonFields(line, place),
    isCombo: false as const,
    /** What the services call the row by. */
    entryNumber: number,
    concept: getCartItemConcept(product.concept),
    baseProduct: product.baseProduct ?? '',
    colorVariantCode: product.colorVariantCode ?? '',
    code: product.code ?? '',
    name: product.name ?? '',
    brand: product.brand?.name ?? '',
    images: getCartItemImages(product.images),
    color: variant?.color ?? '',
    size: variant?.size ?? '',
    storeColor: product.storeColor ?? '',
    storeSize: product.sizeGuideCode ?? '',
    quantity: line.quantity ?? 0,
    /** The most that one order may hold of it. */
    threshold: product.threshold === -1 ? DEFAULT_ORDER_LIMIT : product.threshold,
    price: product.price?.value ?? 0,
    stockLevel: product.stock?.stockLevel ?? 0,
    url: product.url ? PREFIX_URL + product.url.replace(/^\//, '') : '',
    error: getCartItemErrorMessage(number, errors),
    isReturnableProduct: product.returnableProduct ?? null,
    /** Both windows in days. */
    returnWindow: product.allowReturnDay ?? null,
    isExchangeAllowed: product.isExchangeAllowed ?? false,
    exchangeWindow: product.allowExchangeDay ?? null,
    exchangeEnabled: product.exchangeEnabled ?? false,
    /** A membership that is sold as a product. */
    isSubscriptionItem: product.subscriptionItem ?? false,
    isGiftCard: product.isGiftCard ?? false,
    bestPrice: product.bestPrice ?? false,
    receiverName: line.receiverName ?? '',
    receiverEmail: line.receiverEmail ?? '',
    senderName: line.senderName ?? '',
    sellerName: product.sellerName ?? null,
    /** Comes with the furniture delivery, not by parcel. */
    conceptDelivery: product.conceptDelivery ?? false,
    isAvailableOnline: product.onlineAvailability ?? false,
    promotionApplied: line.promotionApplied ?? false,
    promotionDesc: line.promotionData?.description ?? '',
    categories: toList(product.categories),
    allCategories: toList(product.allCategories),
    membershipDiscounts: line.membershipDiscounts ?? 0,
  };
}
export type CartItem = ReturnType<typeof toCartItem>;

const flattenEntry = (line: CartAnswerEntry): readonly CartAnswerEntry[] =>
  line.multiProductPromotion ? toRecordList(line.entries).flatMap(flattenEntry) : [line];

/** The sizes in a cart and how many there are of each, in any order. Undefined where the answer doesn't say. */
export function contentOf(lines: readonly CartAnswerEntry[] | undefined) {
  if (!lines) return undefined;
  const pieces = new Map<string, number>();
  for (const { product, quantity, receiverEmail = '' } of toRecordList(lines).flatMap(flattenEntry)) {
    if (!product?.code || typeof quantity !== 'number') return undefined;
    // A combo and a row beside it may share a size.
    const name = `${product.code} ${receiverEmail}`;
    pieces.set(name, (pieces.get(name) ?? 0) + quantity);
  }
  return [...pieces]
    .map((piece) => piece.join(' '))
    .sort()
    .join();
}

/** Several products under one promotion. */
function toCartCombo(line: CartAnswerEntry, errors: readonly CartEntryError[], place: RowPosition) {
  const entries = flattenEntry(line).map((product, index, all) =>
    toCartItem(product, errors, {
      ...place,
      key: `${place.key} ${createRowKey(product, all.slice(0, index))}`,
    }),
  );
  return {
    ...toCommonFields(line, place),
    isCombo: true as const,
    name: line.productPromoMsg ?? '',
    images: entries.map(({ images }) => images),
    color: 'Multiple colours',
    size: 'Multiple sizes',
    entries,
  };
}
export type CartCombo = ReturnType<typeof toCartCombo>;

export type FormattedCartEntry = CartItem | CartCombo;

export const getFormattedCartEntries = (
  lines: readonly CartAnswerEntry[] | undefined,
  errors: readonly CartEntryError[] = [],
) =>
  toRecordList(lines).map((line, cartEntryIndex, all): FormattedCartEntry => {
    const place = { key: createRowKey(line, all.slice(0, cartEntryIndex)), cartEntryIndex };
    return line.multiProductPromotion ? toCartCombo(line, errors, place) : toCartItem(line, errors, place);
  });
