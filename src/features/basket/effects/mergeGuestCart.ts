import { call, type SagaGenerator } from 'typed-redux-saga';
import { toApiFailure } from '@/services/http';
import { readStoredValue } from '@/services/storage';
import { cartMergeApi, isCartNotFound } from '../api/cart';
import type { CartResponse } from '../state/cartResponse';
import type { CartInfo } from '../state/headerCart';
import { CART_ID_KEY, forgetCart } from './shopperCart';

interface SignedInShopper {
  uid: string;
  token: string;
}

/**
 * Moves the products of a guest's cart into the shopper's own cart after a sign-in, and returns the merged cart. The
 * phone forgets the guest's cart, because it no longer exists.
 *
 * If the response is lost, returns the own cart as it was before the merge. The basket page loads the merged cart when
 * it opens.
 */
export function* mergeGuestCart(
  ownCart: CartInfo,
  { uid, token }: SignedInShopper,
): SagaGenerator<CartResponse> {
  const guestCartId = yield* call(readStoredValue<string>, CART_ID_KEY);
  if (!guestCartId) return ownCart;
  const merge = () =>
    cartMergeApi({ user: uid, cartGuid: ownCart.guid, guestCartIdOldValue: guestCartId }, { token });
  const retryAfterNetworkError = (error: unknown) => {
    const isNetworkError = toApiFailure(error).status === 0;
    if (!isNetworkError) throw error;
    return merge();
  };
  let mergedCart: CartResponse = ownCart;
  try {
    mergedCart = yield* call(() => merge().catch(retryAfterNetworkError));
  } catch (error) {
    // If the first attempt merged the carts but its response was lost, the second one can't find the guest's cart.
    if (!isCartNotFound(error)) throw error;
  }
  yield* forgetCart();
  return mergedCart;
}
