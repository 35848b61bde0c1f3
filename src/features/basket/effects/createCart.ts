/** Creates an empty cart for a shopper who has none. */
import { call, put, select } from 'typed-redux-saga';
import { CREATE_CART_REQUEST } from '@/config/actionTypes';
import { toApiFailure } from '@/services/http';
import { getCurrentShopper } from '@/services/session/shopper';
import { readStoredValue } from '@/services/storage';
import { type StartAction, watch } from '@/services/workers';
import {
  type CreateCartRequest,
  createCartFailure,
  createCartSuccess,
  getLoadedCartIds,
} from '../state/headerCart';
import { CART_ID_KEY, findOrCreateCart, retryWithNewTokenOrCart } from './shopperCart';

export const watchCreateCartSaga = watch(
  CREATE_CART_REQUEST.START,
  'every',
  function* handleCreateCart({ payload: { user } }: StartAction<CreateCartRequest>) {
    const hasCart = yield* call(readStoredValue, CART_ID_KEY);
    if (hasCart) return;
    try {
      yield* retryWithNewTokenOrCart(function* createCartSaga() {
        yield* findOrCreateCart(yield* getCurrentShopper(), user);
      });
      yield* put(createCartSuccess(yield* select(getLoadedCartIds)));
    } catch (error) {
      yield* put(createCartFailure(toApiFailure(error, 'Something went wrong, please try again later.')));
    }
  },
);
