/** Shows the shopper's basket in the store that they stand in. */

import { call, put, type SagaGenerator, select } from 'typed-redux-saga';
import { SESSION } from '@/config/actionTypes';
import { isCartLost } from '@/features/basket/api/cart';
import { withCartLock } from '@/features/basket/effects/cartChanges';
import { entriesIn, itemsIn } from '@/features/basket/effects/rows';
import type { CartAnswer } from '@/features/basket/state/cartAnswer';
import { type FormattedCart, getFormattedCartResponseData } from '@/features/basket/state/formattedCart';
import type { CartInfo } from '@/features/basket/state/headerCart';
import { SOMETHING_WENT_WRONG_TRY_LATER } from '@/features/basket/state/messages';
import { logFailure } from '@/platform/log';
import { getErrorType, isClientError, toApiFailure } from '@/services/http';
import { instoreCartId } from '@/services/session/instoreIds';
import {
  getCurrentShopper,
  requestAnonymously,
  requestAsShopper,
  type Shopper,
} from '@/services/session/shopper';
import { removeItem } from '@/services/storage';
import { withLoadingState } from '@/services/withCleanup';
import { watch } from '@/services/workers';
import type { RootState } from '@/shell/store/reducers';
import { instoreAddToBasketApi, instoreGetCartApi } from '../api/cart';
import {
  INSTORE_ENTRY_COUNT,
  INSTORE_GET_CART,
  ON_AFTER_SELF_CHECKOUT_BASKET_PAGE_LOAD_SAGA,
  ON_BEFORE_SELF_CHECKOUT_BASKET_PAGE_LOAD_SAGA,
} from '../state/actionTypes';
import {
  hideInstoreBasketProcessing,
  hideInstoreBasketShimmer,
  instoreBasketAppendNotificationMessage,
  showInstoreBasketProcessing,
  showInstoreBasketShimmer,
} from '../state/basket';
import { INSTORE_GET_CART_DETAILS_FAILED_POST_LOGIN } from '../state/messages';
import { instoreUpdateUserCheckoutStateAction } from '../state/payment';

/** The services have given the cart up. */
export const isCartError = (error: unknown) => getErrorType(toApiFailure(error)) === 'CartError';

export const getInstoreCart = (state: RootState) => state.selfCheckoutReducer.instoreCartDetails.data;

export const getProductQuantity = ({ entries = [] }: Partial<FormattedCart>, productCode: string) =>
  itemsIn(entries).reduce((sum, { code, quantity }) => (code === productCode ? sum + quantity : sum), 0);

export function* saveInstoreCartId(
  { code, guid }: CartInfo,
  { user }: Pick<Shopper, 'user'>,
): SagaGenerator<void> {
  const id = user === 'current' ? code : guid;
  // Not every answer names the cart.
  if (id) yield* call(instoreCartId.keep, id);
}

export const setInstoreCart = (answer: CartAnswer) =>
  put({ type: INSTORE_GET_CART.FULFILLED, payload: getFormattedCartResponseData(answer) });

export const notify = (notifyType: 'success' | 'error', notifyMessage: string) =>
  put(instoreBasketAppendNotificationMessage({ notifyType, notifyMessage }));

/** It has been paid, or belongs to another store. */
export function* clearInstoreCart(): SagaGenerator<void> {
  yield* call(removeItem, '_kvnubInstore');
  yield* put({ type: INSTORE_GET_CART.FULFILLED, payload: {} });
  yield* put({ type: INSTORE_ENTRY_COUNT.FULFILLED, payload: {} });
}

/** Undefined where there is none: without a store, or before a guest has scanned anything. */
export function* fetchInstoreCart(): SagaGenerator<CartAnswer | undefined> {
  const shopper = yield* getCurrentShopper();
  const { _kvnInstoreCode: store, _kvnubInstore: cartId } = shopper.status;
  if (!store || (shopper.user === 'anonymous' && !cartId)) return undefined;
  const answer = yield* requestAsShopper(instoreGetCartApi, {});
  yield* saveInstoreCartId(answer, shopper);
  return answer;
}

export function* loadInstoreCart(): SagaGenerator<CartAnswer> {
  try {
    const answer = yield* fetchInstoreCart();
    if (answer) yield* setInstoreCart(answer);
    return answer ?? {};
  } catch (error) {
    if (!isCartLost(error)) throw error;
    yield* clearInstoreCart();
    return {};
  }
}

/** For changes that answer with the whole cart. Where no answer came, the cart itself tells whether it was changed. */
export function* changeInstoreCart<Query>(
  ask: (query: Query, shopper: Shopper) => Promise<CartAnswer>,
  query: Query,
  isMade: (cart: ReturnType<typeof getInstoreCart>) => boolean,
): SagaGenerator<void> {
  try {
    yield* setInstoreCart(yield* requestAsShopper(ask, query));
  } catch (error) {
    if (isClientError(error)) throw error;
    yield* loadInstoreCart();
    if (!isMade(yield* select(getInstoreCart))) throw error;
  }
}

const isBasketBusy = (state: RootState) => state.selfCheckoutReducer.showInstoreBasketProcessing;

/** One thing at a time, for each gives the rows new numbers: further taps meanwhile do nothing. */
export function* runUnlessBusy(work: () => SagaGenerator<void>): SagaGenerator<void> {
  if (yield* select(isBasketBusy)) return;
  yield* withLoadingState(showInstoreBasketProcessing, hideInstoreBasketProcessing, work);
}

/** Whoever scans as a guest and then signs in still holds the things in their hands. */
function* mergeGuestCart(): SagaGenerator<void> {
  const { status } = yield* getCurrentShopper();
  if (!status._kvnubInstore || !status._kvnInstoreCode) return;
  const askAsGuest = (query: object, { token }: { token: string }) =>
    instoreGetCartApi(query, { status, token, user: 'anonymous' });
  let guestCart: CartAnswer = {};
  try {
    guestCart = yield* requestAnonymously(askAsGuest, {});
  } catch (error) {
    if (!isCartLost(error)) throw error;
  }
  yield* call(removeItem, '_kvnubInstore');
  const pieces = entriesIn(guestCart.entries).flatMap(({ product, quantity }) =>
    Array<string>(quantity ?? 0).fill(product?.code ?? ''),
  );
  const failures: unknown[] = [];
  for (const productCode of pieces) {
    try {
      yield* requestAsShopper(instoreAddToBasketApi, { productCode });
    } catch (error) {
      failures.push(error);
    }
  }
  if (failures.length > 0) throw failures[0];
}

/** Before anything else is asked of the store in their name. */
export const watchSignInWithInstoreCart = watch(
  SESSION.STARTED,
  'latest',
  function* keepInstoreCart(): SagaGenerator<void> {
    try {
      yield* withCartLock(mergeGuestCart);
    } catch (error) {
      logFailure('Bringing a basket along:', error);
      yield* notify('error', INSTORE_GET_CART_DETAILS_FAILED_POST_LOGIN);
    }
  },
);

const handleInstoreGetCart = () =>
  withLoadingState(showInstoreBasketShimmer, hideInstoreBasketShimmer, function* showCart() {
    try {
      yield* withCartLock(loadInstoreCart);
    } catch (error) {
      logFailure('Reading a basket in a store:', error);
      yield* put({ type: INSTORE_GET_CART.REJECTED, payload: toApiFailure(error) });
      // The basket would only look empty.
      yield* notify('error', SOMETHING_WENT_WRONG_TRY_LATER);
    }
  });

export const watchInstoreGetCart = watch(INSTORE_GET_CART.START, 'latest', handleInstoreGetCart);

function* handleUpdateUserSelfCheckoutBasketDetails() {
  yield* put(instoreUpdateUserCheckoutStateAction(1));
  yield* handleInstoreGetCart();
}

export const onBeforeSelfCheckoutBasketPageLoadSaga = watch(
  ON_BEFORE_SELF_CHECKOUT_BASKET_PAGE_LOAD_SAGA,
  'latest',
  handleUpdateUserSelfCheckoutBasketDetails,
);
export const onAfterSelfCheckoutBasketPageLoadSaga = watch(
  ON_AFTER_SELF_CHECKOUT_BASKET_PAGE_LOAD_SAGA,
  'latest',
  handleUpdateUserSelfCheckoutBasketDetails,
);
