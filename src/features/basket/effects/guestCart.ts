import { call, type SagaGenerator } from 'typed-redux-saga';
import { toApiFailure } from '@/services/http';
import { getKey } from '@/services/storage';
import { cartMergeApi, isCartLost } from '../api/cart';
import type { CartAnswer } from '../state/cartAnswer';
import type { CartInfo } from '../state/headerCart';
import { forgetCart } from './shopperCart';

interface Owner {
  uid: string;
  token: string;
}

/**
 * Moves the guest's cart into the shopper's own and gives back what has become of it. The phone forgets the guest's
 * cart at once: the services have dissolved it, or dropped it long ago.
 */
export function* mergeGuestCart(own: CartInfo, { uid, token }: Owner): SagaGenerator<CartAnswer> {
  const guestCart = yield* call(getKey<string>, '_kvnub');
  if (!guestCart) return own;
  const merge = () =>
    cartMergeApi({ user: uid, cartGuid: own.guid, guestCartIdOldValue: guestCart }, { token });
  /** The first may have done its work: then the guest's cart is gone by now. */
  const mergeAgain = (error: unknown) => {
    if (toApiFailure(error).status !== 0) throw error;
    return merge();
  };
  let merged: CartAnswer = own;
  try {
    merged = yield* call(() => merge().catch(mergeAgain));
  } catch (error) {
    if (!isCartLost(error)) throw error;
  }
  yield* forgetCart();
  return merged;
}
