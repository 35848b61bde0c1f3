/** A tag that is scanned in a store: what it hangs on goes into the basket there. */
import { put, type SagaGenerator, select } from 'typed-redux-saga';
import { isCartLost } from '@/features/basket/api/cart';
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

/** Sent, without an answer so far: only the cart itself can tell whether it holds them. */
const unconfirmedCodes = new Set<string>();

/** What the basket holds of a thing, as the shopper has been told. */
const getShownQuantity = (state: RootState, productCode: string) =>
  getProductQuantity(getInstoreCart(state), productCode) +
  state.selfCheckoutReducer.scannedSince.filter((code) => code === productCode).length;

/** A piece more than the shopper knows of is the one that they still hold in their hand. */
function* isAlreadyInCart({ productCode }: ScannedItem): SagaGenerator<boolean> {
  const held = getFormattedCartResponseData((yield* fetchInstoreCart()) ?? {});
  const isIn = getProductQuantity(held, productCode) > (yield* select(getShownQuantity, productCode));
  if (isIn) unconfirmedCodes.delete(productCode);
  return isIn;
}

/** A guest's cart is made for the first thing in it. */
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

function* addItemOnce(item: ScannedItem): SagaGenerator<CartInfo> {
  const { productCode } = item;
  // Without its rows, nobody could tell afterwards.
  if (!(yield* select(getInstoreCart)).entries) yield* loadInstoreCart();
  if (unconfirmedCodes.has(productCode) && (yield* isAlreadyInCart(item))) return {};
  unconfirmedCodes.add(productCode);
  try {
    const cart = yield* addItemToCart(item);
    unconfirmedCodes.delete(productCode);
    return cart;
  } catch (error) {
    if (isClientError(error)) unconfirmedCodes.delete(productCode);
    else if (yield* isAlreadyInCart(item)) return {};
    throw error;
  }
}

export const watchInstoreAddToBasket = watch(
  INSTORE_ADD_TO_BASKET.START,
  'every',
  function* handleInstoreAddToBasket({ payload: item }: StartAction<ScannedItem>) {
    function* add() {
      try {
        return yield* addItemOnce(item);
      } catch (error) {
        if (!isCartError(error)) throw error;
        if (isCartLost(error)) yield* clearInstoreCart();
      }
      return yield* addItemOnce(item);
    }
    try {
      // Two things scanned at once must not make a cart each.
      yield* withCartLock(function* addAndCount() {
        const cart = yield* add();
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
