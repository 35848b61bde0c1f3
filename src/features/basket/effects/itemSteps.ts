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
import { addBasketApi } from '../api/addToBasket';
import { removeBasketItemApi, updateBasketItemQtyApi } from '../api/entries';
import { getCartEntries } from '../state/cart';
import { type CartItem, type FormattedCartEntry, getFormattedCartEntries } from '../state/cartItems';
import type { CartResponse, CartResponseEntry } from '../state/cartResponse';
import { getSelectableQuantities, getTotalItemQuantitiesForUpdate } from '../state/quantities';
import type { CartStep } from './cartChanges';
import { fetchCartByStoredId, getStoredPincode } from './refreshCart';
import { findOrCreateCart } from './shopperCart';

/** Returns all items in the rows, including those in combos. */
export const flattenCombos = (rows: readonly FormattedCartEntry[]): CartItem[] =>
  rows.flatMap((row) => (row.isCombo ? row.entries : [row]));

/** Returns the entries of all products in a cart response, including those in combos. */
export const flattenComboEntries = (entries: CartResponse['entries']): CartResponseEntry[] =>
  toRecordList(entries).flatMap((entry) =>
    entry.multiProductPromotion ? toRecordList(entry.entries) : [entry],
  );

const sumQuantities = (items: readonly { quantity?: number }[]) =>
  items.reduce((total, { quantity = 0 }) => total + quantity, 0);

/**
 * Fetches the rows of the cart before a change. Removes the request's name from errors, because the name decides which
 * message the shopper sees. With the name, the message would say that only the refresh after the change failed.
 */
function* fetchCartRows(): SagaGenerator<FormattedCartEntry[]> {
  try {
    return getFormattedCartEntries((yield* fetchCartByStoredId()).entries);
  } catch (error) {
    throw new ApiError({ ...toApiFailure(error), apiName: undefined });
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
export function createSetQuantityStep({ key, code, isGiftCard }: CartItem, quantity: number): CartStep {
  // Total quantity of the product after a successful change. If the response is lost and the step runs again, a cart
  // with this quantity shows that the first attempt worked. The item's key can't show that, because another item of the
  // same product may have taken over the key.
  let expectedProductQuantity: number | undefined;
  return function* setQuantityStep() {
    let rows = yield* fetchCartRows();
    // The shopper has just seen items, so an empty cart may be a mistake of the backend. Fetch it again to be sure.
    if (!rows.length) rows = yield* fetchCartRows();
    const items = flattenCombos(rows);
    const productQuantity = sumQuantities(items.filter((item) => item.code === code));
    const hasFirstAttemptWorked = productQuantity === expectedProductQuantity;
    const isAlreadyRemoved = quantity === 0 && productQuantity === 0;
    if (hasFirstAttemptWorked || isAlreadyRemoved) return;

    const item = items.find((other) => other.key === key);
    if (!item || item.entryNumber === null) throw new Error('The item is no longer in the cart');
    expectedProductQuantity = productQuantity - item.quantity + quantity;
    const entry = { entryNumber: item.entryNumber, isGiftCard };
    const entryQuantity = getTotalItemQuantitiesForUpdate(rows, item, quantity);
    if (entryQuantity > 0) {
      yield* requestAsShopper(updateBasketItemQtyApi, { ...entry, code, qty: entryQuantity });
    } else yield* requestAsShopper(removeBasketItemApi, entry);
  };
}

/**
 * Status of errors that a step throws if the backend's response doesn't confirm the change. No HTTP response has this
 * status.
 */
export const UNCONFIRMED_STATUS = 600;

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
  const quantityInOtherItems = yield* select(getQuantityInCart, code);
  return {
    code,
    colorVariantCode,
    name,
    image: images.carousel ?? '',
    quantity: error ? getSelectableQuantities(item, quantityInOtherItems) : quantity,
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
    const response = yield* requestAsShopper(addBasketApi, { ...item, user, cartId, pincode });
    // The backend can reject a product with HTTP status 200 and another status code in the response.
    const isAccepted = !response.statusCode || response.statusCode === 'success';
    if (isAccepted) return;
    const apiName = ADD_TO_CART_API_METHOD_NAME;
    throw new ApiError({ apiName, status: UNCONFIRMED_STATUS, ok: false, statusText: '', body: response });
  };
}
