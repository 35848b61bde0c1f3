/** Finds, creates or forgets the shopper's cart. */
import { call, put, type SagaGenerator, select } from 'typed-redux-saga';
import { COOKIE_NAME_FOR_PIN_CODE } from '@/config/appConstants';
import { getErrorType, toApiFailure } from '@/services/http';
import {
  getCurrentShopper,
  isTokenError,
  renewRejectedToken,
  type Shopper,
} from '@/services/session/shopper';
import { readStoredValue, removeStoredValue, storeValue } from '@/services/storage';
import { findOrCreateCartApi } from '../api/cart';
import {
  type CartInfo,
  getHeaderCartResponse,
  getLoadedCartIds,
  resetCartIds,
  storeCartIds,
} from '../state/headerCart';

/** Storage key under which the phone keeps the id of the shopper's cart. */
export const CART_ID_KEY = '_kvnub';

/** Requests for new carts that have no response yet. */
const pendingCarts = new Map<string, Promise<CartInfo>>();

/**
 * Creates a cart. If the shopper adds two products quickly, both calls share one request and get the same cart.
 * Otherwise each product would get its own cart, and the first one would be lost.
 */
function createCartOrJoinRequest(owner: { user: string; token: string }, pincode?: string) {
  const key = `${owner.user} ${owner.token}`;
  const cart =
    pendingCarts.get(key) ?? findOrCreateCartApi(owner, pincode).finally(() => pendingCarts.delete(key));
  pendingCarts.set(key, cart);
  return cart;
}

export interface CartIds {
  /** Identifies the cart in requests that change it. */
  id: string;
  /** Identifies the cart in the request for its number of products. */
  guid: string;
}

const getCartIds = ({ code = '', guid = '' }: CartInfo, isGuest: boolean): CartIds => ({
  id: isGuest ? guid : code,
  guid,
});

/**
 * Returns the ids of the shopper's cart, which is created if there is none. `userId` identifies the shopper in the URL
 * of the request: the id of a signed-in shopper, or "anonymous".
 */
export function* findOrCreateCart(shopper: Shopper, userId: string): SagaGenerator<CartIds> {
  const isGuest = shopper.user === 'anonymous';
  const storedId = yield* call(readStoredValue<string>, CART_ID_KEY);
  if (storedId && isGuest) return { id: storedId, guid: storedId };

  // The request for the basket icon has usually loaded the ids of a signed-in shopper's current cart already.
  const { data: headerCart } = yield* select(getHeaderCartResponse);
  // If the phone has no stored id, the shopper may have ordered that cart.
  const isHeaderCartCurrent = storedId && headerCart.code;
  if (isHeaderCartCurrent) {
    yield* call(storeValue, CART_ID_KEY, headerCart.code);
    return getCartIds(headerCart, isGuest);
  }

  const pincode = isGuest ? yield* call(readStoredValue<string>, COOKIE_NAME_FOR_PIN_CODE) : '';
  const newCart = yield* call(createCartOrJoinRequest, { user: userId, token: shopper.token }, pincode);
  const ids = getCartIds(newCart, isGuest);
  yield* call(storeValue, CART_ID_KEY, ids.id);
  yield* put(storeCartIds(newCart));
  return ids;
}

/**
 * Stores the id of a signed-in shopper's current cart on the phone, because they may have got a new cart on another
 * device. If `isStoredCartGone` is true, requests the id from the backend even if the app has already loaded one.
 */
export function* updateStoredCartId({ isStoredCartGone = false } = {}): SagaGenerator<void> {
  const { status, user, token } = yield* getCurrentShopper();
  if (user === 'anonymous') return;
  let cart = isStoredCartGone ? undefined : yield* select(getLoadedCartIds);
  if (!cart?.code) {
    const pincode = yield* call(readStoredValue<string>, COOKIE_NAME_FOR_PIN_CODE);
    cart = yield* call(findOrCreateCartApi, { user, token }, pincode);
    yield* put(storeCartIds(cart));
  }
  const { _kvnub: storedId } = status;
  if (cart.code && cart.code !== storedId) yield* call(storeValue, CART_ID_KEY, cart.code);
}

/** Removes the ids of a cart that the backend has deleted, or merged into another one. */
export function* forgetCart(): SagaGenerator<void> {
  yield* call(removeStoredValue, CART_ID_KEY);
  yield* put(resetCartIds());
}

/**
 * Runs the work, and runs it a second time if the backend rejected the access token or the cart. Before that, it renews
 * the token, or forgets the cart so that the work creates a new one.
 */
export function* retryWithNewTokenOrCart<Result>(work: () => SagaGenerator<Result>): SagaGenerator<Result> {
  try {
    return yield* work();
  } catch (error) {
    const isCartRejected = ['CartError', 'ForbiddenError'].includes(getErrorType(toApiFailure(error)));
    if (isTokenError(error)) yield* renewRejectedToken();
    else if (isCartRejected) yield* forgetCart();
    else throw error;
  }
  return yield* work();
}
