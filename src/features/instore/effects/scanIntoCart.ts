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
  askForInstoreCart,
  forgetInstoreCart,
  getCart,
  isCartError,
  readInstoreCart,
  rememberInstoreCart,
  showInstoreCart,
  unitsOf,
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

interface Item {
  productCode: string;
}

/** Sent, without an answer so far: only the cart itself can tell whether it holds them. */
const unanswered = new Set<string>();

/** What the basket holds of a thing, as the shopper has been told. */
const getKnownUnits = (state: RootState, productCode: string) =>
  unitsOf(getCart(state), productCode) +
  state.selfCheckoutReducer.scannedSince.filter((code) => code === productCode).length;

/** A piece more than the shopper knows of is the one that they still hold in their hand. */
function* isInAlready({ productCode }: Item): SagaGenerator<boolean> {
  const held = getFormattedCartResponseData((yield* askForInstoreCart()) ?? {});
  const isIn = unitsOf(held, productCode) > (yield* select(getKnownUnits, productCode));
  if (isIn) unanswered.delete(productCode);
  return isIn;
}

/** A guest's cart is made for the first thing in it. */
function* addItem(item: Item): SagaGenerator<CartInfo> {
  const shopper = yield* getCurrentShopper();
  if (shopper.user === 'anonymous' && !shopper.status._kvnubInstore) {
    yield* rememberInstoreCart(yield* requestAsShopper(createGuestCartApi, {}), shopper);
    yield* showInstoreCart({});
  }
  const cart = yield* requestAsShopper(instoreAddToBasketApi, item);
  yield* rememberInstoreCart(cart, shopper);
  return cart;
}

function* addOnce(item: Item): SagaGenerator<CartInfo> {
  const { productCode } = item;
  // Without its rows, nobody could tell afterwards.
  if (!(yield* select(getCart)).entries) yield* readInstoreCart();
  if (unanswered.has(productCode) && (yield* isInAlready(item))) return {};
  unanswered.add(productCode);
  try {
    const cart = yield* addItem(item);
    unanswered.delete(productCode);
    return cart;
  } catch (error) {
    if (isClientError(error)) unanswered.delete(productCode);
    else if (yield* isInAlready(item)) return {};
    throw error;
  }
}

export const watchInstoreAddToBasket = watch(
  INSTORE_ADD_TO_BASKET.START,
  'every',
  function* handleInstoreAddToBasket({ payload: item }: StartAction<Item>) {
    function* add() {
      try {
        return yield* addOnce(item);
      } catch (error) {
        if (!isCartError(error)) throw error;
        if (isCartLost(error)) yield* forgetInstoreCart();
      }
      return yield* addOnce(item);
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

const count = createRequestWorker(INSTORE_ENTRY_COUNT, instoreEntryCountApi);

export const watchInstoreEntryCount = watch(
  INSTORE_ENTRY_COUNT.START,
  'every',
  (start: StartAction<object>) => withCartLock(() => count(start)),
);
