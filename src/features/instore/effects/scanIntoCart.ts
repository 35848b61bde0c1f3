/** A tag that is scanned in a store: what it hangs on goes into the basket there. */
import { put, type SagaGenerator, select } from 'typed-redux-saga';
import { isCartLost } from '@/features/basket/api/cart';
import { inTurn } from '@/features/basket/effects/steps';
import type { CartInfo } from '@/features/basket/state/headerCart';
import { failureOf, isRefusal } from '@/services/http';
import { askAsShopper, currentShopper } from '@/services/session/shopper';
import { requestWorker, type StartAction, watch } from '@/services/workers';
import type { RootState } from '@/shell/store/reducers';
import {
  createGuestCartApi,
  type InstoreItem,
  instoreAddToBasketApi,
  instoreEntryCountApi,
  instoreItemSearchApi,
} from '../api/cart';
import { INSTORE_ADD_TO_BASKET, INSTORE_ENTRY_COUNT, INSTORE_ITEM_SEARCH } from '../state/actionTypes';
import { forgetInstoreCart, isCartError, rememberInstoreCart } from './cart';

export const watchInstoreItemSearch = watch(
  INSTORE_ITEM_SEARCH.START,
  'every',
  requestWorker(INSTORE_ITEM_SEARCH, instoreItemSearchApi),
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

/** Undefined while the services have yet to say it. */
const getUnitCount = ({ selfCheckoutReducer: { entryCountDetails } }: RootState) =>
  entryCountDetails.fetched && !entryCountDetails.error
    ? (entryCountDetails.data.totalUnitCount ?? 0)
    : undefined;

/** Sent since the last count, without an answer yet: nobody knows whether it is in the cart. */
let unanswered: (Item & { unitsBefore: number }) | undefined;

function* countUnits(): SagaGenerator<number> {
  return (yield* askAsShopper(instoreEntryCountApi, {})).totalUnitCount ?? 0;
}

function* isInAlready({ productCode }: Item): SagaGenerator<boolean> {
  if (unanswered?.productCode !== productCode) return false;
  if ((yield* countUnits()) <= unanswered.unitsBefore) return false;
  // The next one that is scanned is another piece.
  unanswered = undefined;
  return true;
}

/** Undefined: the services don't say it, which keeps nobody from scanning. */
function* unitsSoFar(): SagaGenerator<number | undefined> {
  try {
    return (yield* select(getUnitCount)) ?? (yield* countUnits());
  } catch {
    return undefined;
  }
}

/** A guest's cart is made for the first thing in it. */
function* addItem(item: Item): SagaGenerator<CartInfo> {
  const shopper = yield* currentShopper();
  if (shopper.user === 'anonymous' && !shopper.status._kvnubInstore) {
    yield* rememberInstoreCart(yield* askAsShopper(createGuestCartApi, {}), shopper);
  }
  const cart = yield* askAsShopper(instoreAddToBasketApi, item);
  yield* rememberInstoreCart(cart, shopper);
  return cart;
}

/** Whoever scans a thing again because the answer got lost still holds one of it. */
function* addOnce(item: Item): SagaGenerator<CartInfo> {
  if (yield* isInAlready(item)) return {};
  const before = unanswered;
  const unitsBefore = yield* unitsSoFar();
  if (unitsBefore !== undefined) unanswered ??= { ...item, unitsBefore };
  try {
    const cart = yield* addItem(item);
    unanswered = undefined;
    return cart;
  } catch (error) {
    if (isRefusal(error)) unanswered = before;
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
      const payload = yield* inTurn(add);
      yield* put({ type: INSTORE_ADD_TO_BASKET.FULFILLED, payload });
      yield* put({ type: INSTORE_ENTRY_COUNT.INIT });
      yield* put({ type: INSTORE_ENTRY_COUNT.START, payload: {} });
    } catch (error) {
      yield* put({ type: INSTORE_ADD_TO_BASKET.REJECTED, payload: failureOf(error) });
    }
  },
);

const count = requestWorker(INSTORE_ENTRY_COUNT, instoreEntryCountApi);

export const watchInstoreEntryCount = watch(
  INSTORE_ENTRY_COUNT.START,
  'every',
  (start: StartAction<object>) =>
    inTurn(function* countInTurn() {
      yield* count(start);
      unanswered = undefined;
    }),
);
