/** Adds a product to the cart when the shopper scans its barcode in a store. */
import { put, type SagaGenerator, select } from 'typed-redux-saga';
import { isCartNotFound } from '@/features/basket/api/cart';
import { withCartLock } from '@/features/basket/effects/cartChanges';
import { getFormattedCartResponseData } from '@/features/basket/state/formattedCart';
import type { CartInfo } from '@/features/basket/state/headerCart';
import { isClientError, toApiFailure } from '@/services/http';
import { getCurrentShopper, requestAsShopper } from '@/services/session/shopper';
import { createRequestWorker, type StartAction, watch } from '@/services/workers';
import type { RootState } from '@/shell/store/reducers';
import {
  createGuestCartApi,
  type InstoreItem,
  instoreAddToBasketApi,
  instoreEntryCountApi,
  instoreItemSearchApi,
} from '../api/cart';
import { INSTORE_ADD_TO_BASKET, INSTORE_ENTRY_COUNT, INSTORE_ITEM_SEARCH } from '../state/actionTypes';
import {
  clearInstoreCart,
  fetchInstoreCart,
  getInstoreCart,
  getProductQuantity,
  isCartError,
  loadInstoreCart,
  saveInstoreCartId,
  setInstoreCart,
} from './cart';

export const watchInstoreItemSearch = watch(
  INSTORE_ITEM_SEARCH.START,
  'every',
  createRequestWorker(INSTORE_ITEM_SEARCH, instoreItemSearchApi),
);

export const watchFoundItem = watch(
  INSTORE_ITEM_SEARCH.FULFILLED,
  'every',
  function* addFoundItem({ payload: { code: productCode = '' } }: StartAction<InstoreItem>) {
    yield* put({ type: INSTORE_ADD_TO_BASKET.INIT });
    yield* put({ type: INSTORE_ADD_TO_BASKET.START, payload: { productCode } });
  },
);

interface ScannedItem {
  productCode: string;
}

/** Codes of products whose request got no response. Only the cart itself shows whether they were added. */
const unconfirmedCodes = new Set<string>();

/** Returns how many units of a product the shopper knows to be in the cart. */
const getShownQuantity = (state: RootState, productCode: string) =>
  getProductQuantity(getInstoreCart(state), productCode) +
  state.selfCheckoutReducer.scannedSince.filter((code) => code === productCode).length;

/**
 * Checks whether a request without a response has added the product after all. Then the cart contains more units of it
 * than the shopper knows, and the extra one is the product that they have just scanned.
 */
function* checkIfAdded({ productCode }: ScannedItem): SagaGenerator<boolean> {
  const response = yield* fetchInstoreCart();
  const currentCart = getFormattedCartResponseData(response ?? {});
  const shownQuantity = yield* select(getShownQuantity, productCode);
  const isAdded = getProductQuantity(currentCart, productCode) > shownQuantity;
  if (isAdded) unconfirmedCodes.delete(productCode);
  return isAdded;
}

/** Adds a product to the cart. For a guest, creates a cart first if they have none. */
function* addItemToCart(item: ScannedItem): SagaGenerator<CartInfo> {
  const shopper = yield* getCurrentShopper();
  if (shopper.user === 'anonymous' && !shopper.status._kvnubInstore) {
    yield* saveInstoreCartId(yield* requestAsShopper(createGuestCartApi, {}), shopper);
    yield* setInstoreCart({});
  }
  const cart = yield* requestAsShopper(instoreAddToBasketApi, item);
  yield* saveInstoreCartId(cart, shopper);
  return cart;
}

/** Adds a product once, even if the response is lost and the shopper scans the product again. */
function* addItemOnce(item: ScannedItem): SagaGenerator<CartInfo> {
  const { productCode } = item;
  // Loads the cart if the app doesn't have it yet, because `checkIfAdded` compares the cart before and after the request.
  const { entries } = yield* select(getInstoreCart);
  if (!entries) yield* loadInstoreCart();

  if (unconfirmedCodes.has(productCode)) {
    const wasAddedBefore = yield* checkIfAdded(item);
    if (wasAddedBefore) return {};
  }
  unconfirmedCodes.add(productCode);
  try {
    const cart = yield* addItemToCart(item);
    unconfirmedCodes.delete(productCode);
    return cart;
  } catch (error) {
    if (isClientError(error)) {
      unconfirmedCodes.delete(productCode);
      throw error;
    }
    const wasAddedNow = yield* checkIfAdded(item);
    if (!wasAddedNow) throw error;
    return {};
  }
}

/** Tries a second time if the backend has a problem with the cart. Uses a new cart if the old one no longer exists. */
function* addItemWithRetry(item: ScannedItem): SagaGenerator<CartInfo> {
  try {
    return yield* addItemOnce(item);
  } catch (error) {
    if (!isCartError(error)) throw error;
    if (isCartNotFound(error)) yield* clearInstoreCart();
  }
  return yield* addItemOnce(item);
}

export const watchInstoreAddToBasket = watch(
  INSTORE_ADD_TO_BASKET.START,
  'every',
  function* handleInstoreAddToBasket({ payload: item }: StartAction<ScannedItem>) {
    try {
      // Without the lock, two products that are scanned quickly would each create a cart.
      yield* withCartLock(function* addAndStore() {
        const cart = yield* addItemWithRetry(item);
        yield* put({ type: INSTORE_ADD_TO_BASKET.FULFILLED, payload: { ...cart, ...item } });
      });
      yield* put({ type: INSTORE_ENTRY_COUNT.INIT });
      yield* put({ type: INSTORE_ENTRY_COUNT.START, payload: {} });
    } catch (error) {
      yield* put({ type: INSTORE_ADD_TO_BASKET.REJECTED, payload: toApiFailure(error) });
    }
  },
);

const loadEntryCount = createRequestWorker(INSTORE_ENTRY_COUNT, instoreEntryCountApi);

export const watchInstoreEntryCount = watch(
  INSTORE_ENTRY_COUNT.START,
  'every',
  (start: StartAction<object>) => withCartLock(() => loadEntryCount(start)),
);
