/**
 * Steps that add, change or remove an item of the cart. A step can run again after an error, because it first checks
 * whether the earlier attempt has already done the work.
 */
import { type SagaGenerator, select } from 'typed-redux-saga';
import { ADD_TO_CART_API_METHOD_NAME, GUEST_USER } from '@/config/appConstants';
import { ApiError, toApiFailure } from '@/services/http';
import { toRecordList } from '@/services/records';
import { getCurrentShopper, requestAsShopper } from '@/services/session/shopper';
import type { RootState } from '@/shell/store/reducers';
import { addProductToBasketApi } from '../api/addToBasket';
import { removeBasketItemApi, updateBasketItemQtyApi } from '../api/entries';
import { getCartEntries } from '../state/cart';
import {
  type CartItem,
  type FormattedCartEntry,
  flattenCombo,
  getFormattedCartEntries,
} from '../state/cartItems';
import type { CartResponse, CartResponseEntry } from '../state/cartResponse';
import { getEntryQuantity, getMaxQuantity } from '../state/quantities';
import type { CartStep } from './cartChanges';
import { fetchCartByStoredId, getStoredPincode } from './refreshCart';
import { findOrCreateCart } from './shopperCart';

/** Returns all items in the rows, including those in combos. */
export const flattenCombos = (rows: readonly FormattedCartEntry[]): CartItem[] =>
  rows.flatMap((row) => (row.isCombo ? row.entries : [row]));

/** Returns the entries of all products in a cart response, including those in combos. */
export const flattenResponseCombos = (entries: CartResponse['entries']): CartResponseEntry[] =>
  toRecordList(entries).flatMap(flattenCombo);

const sumQuantities = (items: readonly { quantity?: number }[]) =>
  items.reduce((total, { quantity = 0 }) => total + quantity, 0);

/**
 * Removes the request's name from an error. The name decides which message the shopper sees. If the cart can't be
 * fetched before a change, the name would lead to the message that only the refresh after the change failed.
 */
const withoutApiName = (error: unknown) => new ApiError({ ...toApiFailure(error), apiName: undefined });

/** Fetches the rows of the cart before a change. */
function* fetchCartRows(): SagaGenerator<FormattedCartEntry[]> {
  try {
    return getFormattedCartEntries((yield* fetchCartByStoredId()).entries);
  } catch (error) {
    throw withoutApiName(error);
  }
}

/** Fetches the items with this product code. There may be several, because a combo can contain the product too. */
export function* fetchItemsByCode(code: string): SagaGenerator<CartItem[]> {
  return flattenCombos(yield* fetchCartRows()).filter((item) => item.code === code);
}

export function* fetchQuantityInCart(code: string): SagaGenerator<number> {
  return sumQuantities(yield* fetchItemsByCode(code));
}

/**
 * Creates a step that sets the quantity of an item. The quantity 0 removes the item. The step looks for the item in the
 * current cart, because its entry number may have changed since the basket was loaded.
 */
export function createSetQuantityStep({ key, code, isGiftCard }: CartItem, newQuantity: number): CartStep {
  // Total quantity of the product after a successful change. If the response is lost and the step runs again, a cart
  // with this quantity shows that the first attempt worked. The item's key can't show that, because another item of the
  // same product may have taken over the key.
  let expectedQuantityInAllRows: number | undefined;
  return function* setQuantityStep() {
    let rows = yield* fetchCartRows();
    // The shopper has just seen items, so an empty cart may be a mistake of the backend. Fetch it again to be sure.
    if (!rows.length) rows = yield* fetchCartRows();
    const items = flattenCombos(rows);
    const quantityInAllRows = sumQuantities(items.filter((item) => item.code === code));
    const hasFirstAttemptWorked = quantityInAllRows === expectedQuantityInAllRows;
    const isAlreadyRemoved = newQuantity === 0 && quantityInAllRows === 0;
    if (hasFirstAttemptWorked || isAlreadyRemoved) return;

    const item = items.find((other) => other.key === key);
    if (!item || item.entryNumber === null) throw new Error('The item is no longer in the cart');
    expectedQuantityInAllRows = quantityInAllRows - item.quantity + newQuantity;
    const entry = { entryNumber: item.entryNumber, isGiftCard };
    // Several rows can share one entry of the backend's cart, for example if some of its units belong to a combo.
    const entryQuantity = getEntryQuantity(rows, item, newQuantity);
    if (entryQuantity > 0) {
      yield* requestAsShopper(updateBasketItemQtyApi, { ...entry, code, qty: entryQuantity });
    } else yield* requestAsShopper(removeBasketItemApi, entry);
  };
}

/**
 * Status of errors that a step throws if the backend rejects a change, but sends HTTP status 200. No HTTP response has
 * this status, so `canRetryMove` recognises these errors.
 */
export const REJECTED_WITH_HTTP_200 = 600;

/** Returns the quantity of the product in the basket that the shopper sees, including units in combos. */
const getQuantityInCart = (state: RootState, code: string) =>
  sumQuantities(flattenCombos(getCartEntries(state)).filter((item) => item.code === code));

/**
 * Describes a removed item, so that the shopper can undo the removal. If the item had an error, such as low stock, its
 * quantity is limited to what is still available. Call this after the removal.
 */
export function* createUndoItem(item: CartItem) {
  const { code, colorVariantCode, name, images, quantity, isGiftCard, error } = item;
  // The item itself is no longer in the cart, so this counts only other items with the same product.
  const remainingQuantity = yield* select(getQuantityInCart, code);
  return {
    code,
    colorVariantCode,
    name,
    image: images.carousel ?? '',
    quantity: error ? getMaxQuantity(item, remainingQuantity) : quantity,
    isGiftCard,
  };
}

interface NewItem {
  /** Code of the chosen colour, if the product has several colours. */
  id: string;
  code: string;
  qty: number;
}

/** Creates a step that adds a product to the cart. */
export function createAddItemStep(item: NewItem): CartStep {
  // Quantity of the product before the first attempt. If the response is lost and the step runs again, a higher
  // quantity in the cart shows that the first attempt worked.
  let quantityBefore: number | undefined;
  return function* addItemStep() {
    const shopper = yield* getCurrentShopper();
    const { status } = shopper;
    const user = status.userType === GUEST_USER ? 'anonymous' : status.userEmail;
    const { id: cartId } = yield* findOrCreateCart(shopper, user);
    if (quantityBefore === undefined) {
      quantityBefore = yield* select(getQuantityInCart, item.code);
    } else {
      const hasFirstAttemptWorked = (yield* fetchQuantityInCart(item.code)) > quantityBefore;
      if (hasFirstAttemptWorked) return;
    }
    const pincode = yield* getStoredPincode();
    const response = yield* requestAsShopper(addProductToBasketApi, { ...item, user, cartId, pincode });
    // The backend can reject a product with HTTP status 200 and another status code in the response.
    const isAccepted = !response.statusCode || response.statusCode === 'success';
    if (isAccepted) return;
    const apiName = ADD_TO_CART_API_METHOD_NAME;
    throw new ApiError({
      apiName,
      status: REJECTED_WITH_HTTP_200,
      ok: false,
      statusText: '',
      body: response,
    });
  };
}
