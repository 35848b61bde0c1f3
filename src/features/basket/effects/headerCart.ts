/**
 * Keeps the count on the basket icons current. Without a cart there is nothing to count, and none is made for it. A
 * count that was asked for before the basket changed, or before another one, is worth nothing.
 */
import { call, put } from 'typed-redux-saga';
import { HEADER_CART_REQUEST } from '@/config/actionTypes';
import { failureOf } from '@/services/http';
import { askAsShopper, type Shopper } from '@/services/session/shopper';
import { getKey } from '@/services/storage';
import { endedBy, type StartAction, watch } from '@/services/workers';
import { cart, isCartLost } from '../api/cart';
import { updateCartDetailsFromHeaderCartSaga } from '../state/cart';
import { type HeaderCartRequest, headerCartFailure, headerCartSuccess } from '../state/headerCart';
import { forgetCart } from './ownCart';

const countCart = (_: HeaderCartRequest, shopper: Shopper) =>
  cart({ cartId: shopper.status._kvnub }, shopper);

export const watchHeaderCart = watch(
  HEADER_CART_REQUEST.START,
  'latest',
  endedBy(
    HEADER_CART_REQUEST.FULFILLED_AFTER_CART,
    function* handleCart({ payload, isRenewal }: StartAction<HeaderCartRequest>) {
      if (!(yield* call(getKey, '_kvnub'))) return;
      try {
        const summary = yield* askAsShopper(countCart, payload);
        yield* put(headerCartSuccess(summary));
        yield* put(updateCartDetailsFromHeaderCartSaga(summary));
      } catch (error) {
        if (isCartLost(error)) yield* forgetCart();
        else if (isRenewal) throw error;
        else yield* put(headerCartFailure(failureOf(error)));
      }
    },
  ),
);
