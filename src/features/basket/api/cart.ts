/** Requests for a whole cart. A signed-in shopper's cart is identified by its code, a guest's by its guid. */
import { CREATE_CART_API_METHOD_NAME, GET_CART_DETAILS_API_METHOD_NAME } from '@/config/appConstants';
import { getBackendError, sendBackendRequest, toApiFailure } from '@/services/http';
import type { Shopper } from '@/services/session/shopper';
import type { CartResponse } from '../state/cartResponse';
import type { CartInfo, CartSummary } from '../state/headerCart';

type CartOwner = Pick<Shopper, 'user' | 'token'>;

/** Checks whether the request failed because the cart no longer exists. */
export const isCartNotFound = (error: unknown) => {
  const { type, reason } = getBackendError(toApiFailure(error));
  return type === 'CartError' && reason === 'notFound';
};

/** Requests the ids of the shopper's cart. The backend creates a cart if the shopper has none. */
export const findOrCreateCartApi = ({ user, token }: { user: string; token: string }, pincode?: string) =>
  sendBackendRequest<CartInfo>({
    apiName: CREATE_CART_API_METHOD_NAME,
    method: 'POST',
    isRepeatable: true,
    version: 'v3',
    path: ['users', user, 'carts'],
    query: { pincode: pincode || undefined },
    token,
  });

/** Fetches the number of products in the cart, and the ids of the cart. */
export const cartSummaryApi = ({ cartId }: { cartId: string }, { user, token }: CartOwner) =>
  sendBackendRequest<CartSummary>({
    path: ['users', user, 'carts', cartId, 'entry-count'],
    query: { fields: 'BASIC' },
    token,
  });

interface CartDetailsQuery {
  cartId: string;
  pincode?: string;
}

/** Fetches the whole cart. Returns an empty object if the cart no longer exists. */
export const cartDetailsApi = ({ cartId, pincode }: CartDetailsQuery, { user, token }: CartOwner) =>
  sendBackendRequest<CartResponse>({
    apiName: GET_CART_DETAILS_API_METHOD_NAME,
    path: ['users', user, 'carts', cartId],
    query: { pincode: pincode || undefined },
    headers: { 'Content-Type': 'application/json' },
    token,
  }).catch((error): CartResponse => {
    if (isCartNotFound(error)) return {};
    throw error;
  });

interface CartMergeQuery {
  /** The signed-in shopper's id. */
  user: string;
  /** Identifies the signed-in shopper's own cart. */
  cartGuid?: string;
  /** Identifies the guest's cart, which no longer exists after the merge. */
  guestCartIdOldValue: string;
}

/** Moves the products of a guest's cart into the cart of the shopper who has signed in. */
export const cartMergeApi = (
  { user, cartGuid, guestCartIdOldValue: guestCartId }: CartMergeQuery,
  { token }: Pick<Shopper, 'token'>,
) =>
  sendBackendRequest<CartResponse>({
    apiName: 'cartMergeApi',
    method: 'POST',
    path: ['users', user, 'carts'],
    // In the backend's parameters, the "old" cart is the signed-in shopper's own.
    query: { oldCartId: cartGuid, toMergeCartGuid: guestCartId },
    headers: { 'Content-Type': 'application/json' },
    token,
  });

/** Names under which the web shop uses this code. */
export { cartSummaryApi as cart, findOrCreateCartApi as cartApi };
