/** Keeps the count on the basket icons current. Without a cart there is nothing to count, and none is made for it. */
import { call, put } from 'typed-redux-saga';
import { failureOf } from '@/app/http';
import { getKey, removeItem } from '@/app/keyValueStorage';
import { askAsShopper, type Shopper } from '@/app/session/shopper';
import { watch } from '@/app/workers';
import { HEADER_CART_REQUEST } from '@/config/actionTypes';
import { cart, isCartLost } from '../api/cart';
import { type HeaderCartRequest, headerCartFailure, headerCartSuccess } from '../state/headerCart';

const ownCart = (_: HeaderCartRequest, shopper: Shopper) => cart({ cartId: shopper.status._kvnub }, shopper);

export const watchHeaderCart = watch(
  HEADER_CART_REQUEST.START,
  'every',
  function* handleCart({ payload }: { payload: HeaderCartRequest }) {
    if (!(yield* call(getKey, '_kvnub'))) return;
    try {
      yield* put(headerCartSuccess(yield* askAsShopper(ownCart, payload)));
    } catch (error) {
      if (isCartLost(error)) yield* call(removeItem, '_kvnub');
      else yield* put(headerCartFailure(failureOf(error)));
    }
  },
);
