/** The cart at the services: a guest's goes by its guid, a signed-in shopper's by its code. */

import { CREATE_CART_API_METHOD_NAME, GET_CART_DETAILS_API_METHOD_NAME } from '@/config/appConstants';
import { commerceRequest, getServiceError, toApiFailure } from '@/services/http';
import type { Shopper } from '@/services/session/shopper';
import type { CartAnswer } from '../state/cartAnswer';
import type { CartInfo, CartSummary } from '../state/headerCart';

type CartOwner = Pick<Shopper, 'user' | 'token'>;

/** The services no longer know the cart. */
export const isCartLost = (error: unknown) => {
  const { type, reason } = getServiceError(toApiFailure(error));
  return type === 'CartError' && reason === 'notFound';
};

/** Makes the owner's cart, or finds the one that they have. */
export const cartApi = ({ user, token }: { user: string; token: string }, pincode?: string) =>
  commerceRequest<CartInfo>({
    apiName: CREATE_CART_API_METHOD_NAME,
    method: 'POST',
    isRepeatable: true,
    version: 'v3',
    path: ['users', user, 'carts'],
    query: { pincode: pincode || undefined },
    token,
  });

/** How much is in the cart. */
export const cart = ({ cartId }: { cartId: string }, { user, token }: CartOwner) =>
  commerceRequest<CartSummary>({
    path: ['users', user, 'carts', cartId, 'entry-count'],
    query: { fields: 'BASIC' },
    token,
  });

interface CartDetailsQuery {
  cartId: string;
  pincode?: string;
}

/** All that is in the cart. One that the services no longer know is an empty one. */
export const cartDetailsApi = ({ cartId, pincode }: CartDetailsQuery, { user, token }: CartOwner) =>
  commerceRequest<CartAnswer>({
    apiName: GET_CART_DETAILS_API_METHOD_NAME,
    path: ['users', user, 'carts', cartId],
    query: { pincode: pincode || undefined },
    headers: { 'Content-Type': 'application/json' },
    token,
  }).catch((error): CartAnswer => {
    if (isCartLost(error)) return {};
    throw error;
  });

interface CartMergeQuery {
  /** The signed-in shopper's id. */
  user: string;
  /** The guid of their cart. */
  cartGuid?: string;
  guestCartIdOldValue: string;
}

/** Moves what a guest's cart holds into a signed-in shopper's. */
export const cartMergeApi = (
  { user, cartGuid, guestCartIdOldValue }: CartMergeQuery,
  { token }: Pick<Shopper, 'token'>,
) =>
  commerceRequest<CartAnswer>({
    apiName: 'cartMergeApi',
    method: 'POST',
    path: ['users', user, 'carts'],
    // The services' "old" cart is the shopper's own.
    query: { oldCartId: cartGuid, toMergeCartGuid: guestCartIdOldValue },
    headers: { 'Content-Type': 'application/json' },
    token,
  });
