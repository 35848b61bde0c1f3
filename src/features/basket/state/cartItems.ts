/**
 * Converts the entries of the cart response into the rows of the basket. A row is an item or a combo of several items.
 */
import { PREFIX_URL } from '@/config/appConstants';
import { roundPrice } from '@/services/amounts';
import { toList, toRecordList } from '@/services/records';
import { type CartEntryError, getCartItemError } from './cartErrors';
import type { CartResponseEntry, CartResponseProduct } from './cartResponse';

/** Highest quantity of a product in one order, if the backend sets no limit. */
const DEFAULT_ORDER_LIMIT = 10;

export interface CartItemImages {
  product?: string;
  carousel?: string;
}

/** Maps the image formats of the backend to the fields in which the app keeps the URLs. */
const IMAGE_TYPES = new Map<string | undefined, keyof CartItemImages>([
  ['basketProduct', 'product'],
  ['carouselAndroidHigher', 'product'],
  ['carouselAndroidLower', 'product'],
  ['carouselRect', 'carousel'],
  ['kvnMobileProductRect', 'carousel'],
]);

function getCartItemImages(images: CartResponseProduct['images']) {
  const itemImages: CartItemImages = {};
  for (const { format, url } of toRecordList(images)) {
    const imageType = IMAGE_TYPES.get(format);
    if (imageType) itemImages[imageType] = url;
  }
  return itemImages;
}

const getCartItemConcept = ({ code = '', name = '', imageUrl }: CartResponseProduct['concept'] = {}) => ({
  code,
  name,
  imageUrl: imageUrl ? `https://${imageUrl.replace(/^(https:)?\/+/, '')}` : '',
});

function getItemPrice(entry: CartResponseEntry) {
  const basePrice = roundPrice(entry.basePrice?.value);
  const totalPrice = roundPrice(entry.totalPrice?.value);
  // In a combo or with a promotion, the base price is the price of the whole entry. Otherwise it is that of one unit.
  const isPriceOfEntry = entry.multiProductPromotion || entry.promotionApplied;
  const mrp = isPriceOfEntry ? basePrice : roundPrice(basePrice * (entry.quantity ?? 0));
  const savings = roundPrice(Math.max(0, mrp - totalPrice));
  return { basePrice, totalPrice, mrp, offerPrice: totalPrice, savings };
}

/** Returns the key of an entry's row, without the number that distinguishes several entries of the same product. */
function getBaseKey({ multiProductPromotion, productPromoMsg, product, receiverEmail }: CartResponseEntry) {
  const parts = multiProductPromotion ? ['combo', productPromoMsg] : [product?.code, receiverEmail];
  return parts.join(' ').trim();
}

/**
 * Creates a key that identifies the row even after the cart has changed. The entry number can't do that, because
 * removing an entry renumbers the others.
 */
function createRowKey(entry: CartResponseEntry, previousEntries: readonly CartResponseEntry[]) {
  const baseKey = getBaseKey(entry);
  const duplicates = previousEntries.filter((previous) => getBaseKey(previous) === baseKey).length;
  return duplicates ? `${baseKey} ${duplicates + 1}` : baseKey;
}

interface RowPosition {
  key: string;
  /** Index of the row in the basket. All items of a combo have the index of the combo. */
  cartEntryIndex: number;
}

const createCommonRowFields = (entry: CartResponseEntry, position: RowPosition) => ({
  ...position,
  ...getItemPrice(entry),
  appliedVoucherData: toList(entry.appliedVoucherData),
  deliveryEstimateTatData: entry.deliveryEstimateTatData ?? {},
});

function toCartItem(entry: CartResponseEntry, errors: readonly CartEntryError[], position: RowPosition) {
  const { product = {}, entryNumber: responseNumber = -1 } = entry;
  const [variant] = toRecordList(product.variants);
  const entryNumber = responseNumber < 0 ? null : responseNumber;
  return {
    ...createCommonRowFields(entry, position),
    isCombo: false as const,
    /** Identifies the item in requests that change it. Null if the response has no valid number. */
    entryNumber,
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
    quantity: entry.quantity ?? 0,
    /** Highest quantity of this product in one order. */
    threshold: product.threshold === -1 ? DEFAULT_ORDER_LIMIT : product.threshold,
    price: product.price?.value ?? 0,
    stockLevel: product.stock?.stockLevel ?? 0,
    url: product.url ? PREFIX_URL + product.url.replace(/^\//, '') : '',
    error: getCartItemError(entryNumber, errors),
    isReturnableProduct: product.returnableProduct ?? null,
    /** Number of days in which the shopper can return or exchange the product. */
    returnWindow: product.allowReturnDay ?? null,
    /** Whether this kind of product can be exchanged. */
    isExchangeAllowed: product.isExchangeAllowed ?? false,
    exchangeWindow: product.allowExchangeDay ?? null,
    /** Whether exchanges are offered at the shopper's pincode. */
    exchangeEnabled: product.exchangeEnabled ?? false,
    /** Whether the product is a membership. */
    isSubscriptionItem: product.subscriptionItem ?? false,
    isGiftCard: product.isGiftCard ?? false,
    /** Whether the product already has its lowest price, so that no promo code applies to it. */
    bestPrice: product.bestPrice ?? false,
    receiverName: entry.receiverName ?? '',
    receiverEmail: entry.receiverEmail ?? '',
    senderName: entry.senderName ?? '',
    sellerName: product.sellerName ?? null,
    /** Whether the shop delivers the product with its own furniture van instead of sending a parcel. */
    conceptDelivery: product.conceptDelivery ?? false,
    isAvailableOnline: product.onlineAvailability ?? false,
    promotionApplied: entry.promotionApplied ?? false,
    promotionDesc: entry.promotionData?.description ?? '',
    categories: toList(product.categories),
    allCategories: toList(product.allCategories),
    membershipDiscounts: entry.membershipDiscounts ?? 0,
  };
}
export type CartItem = ReturnType<typeof toCartItem>;

/** Returns the entries of all products in a combo. For any other entry, returns a list with only this entry. */
export const flattenCombo = (entry: CartResponseEntry): readonly CartResponseEntry[] =>
  entry.multiProductPromotion ? toRecordList(entry.entries).flatMap(flattenCombo) : [entry];

/**
 * Returns a text with all products and their quantities. If two carts contain the same products, their texts are equal,
 * even if the order differs. Returns undefined if a product or quantity is missing in the response.
 */
export function getContentsSignature(entries: readonly CartResponseEntry[] | undefined) {
  if (!entries) return undefined;
  const quantities = new Map<string, number>();
  for (const { product, quantity, receiverEmail = '' } of toRecordList(entries).flatMap(flattenCombo)) {
    if (!product?.code || typeof quantity !== 'number') return undefined;
    const productKey = `${product.code} ${receiverEmail}`;
    // Add up the quantities, because a combo and another entry may contain the same product.
    quantities.set(productKey, (quantities.get(productKey) ?? 0) + quantity);
  }
  return [...quantities]
    .map(([productKey, quantity]) => `${productKey} ${quantity}`)
    .sort()
    .join();
}

/** Converts a combo, which is an entry with several products that share a promotion. */
function toCartCombo(entry: CartResponseEntry, errors: readonly CartEntryError[], position: RowPosition) {
  const items = flattenCombo(entry).map((itemEntry, index, allEntries) => {
    // The same product may also be in the cart on its own, so its key in the combo begins with the key of the combo.
    const key = `${position.key} ${createRowKey(itemEntry, allEntries.slice(0, index))}`;
    return toCartItem(itemEntry, errors, { ...position, key });
  });
  return {
    ...createCommonRowFields(entry, position),
    isCombo: true as const,
    name: entry.productPromoMsg ?? '',
    images: items.map(({ images }) => images),
    color: 'Multiple colours',
    size: 'Multiple sizes',
    entries: items,
  };
}
export type CartCombo = ReturnType<typeof toCartCombo>;

export type FormattedCartEntry = CartItem | CartCombo;

export const getFormattedCartEntries = (
  entries: readonly CartResponseEntry[] | undefined,
  errors: readonly CartEntryError[] = [],
) =>
  toRecordList(entries).map((entry, cartEntryIndex, allEntries): FormattedCartEntry => {
    const key = createRowKey(entry, allEntries.slice(0, cartEntryIndex));
    const position = { key, cartEntryIndex };
    return entry.multiProductPromotion
      ? toCartCombo(entry, errors, position)
      : toCartItem(entry, errors, position);
  });
