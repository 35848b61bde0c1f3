import { ADD_GIFTCARD_TO_CART_API_METHOD_NAME, ADD_TO_CART_API_METHOD_NAME } from '@/config/appConstants';
import { sendBackendRequest } from '@/services/http';
import type { AddToBasketPayload, AddToBasketResponse } from '../state/addToBasket';

interface CartTarget {
  /** A signed-in shopper's cart is identified by its code, a guest's by its guid. */
  cartId: string;
  pincode?: string;
}

const getCartPath = (user: string, cartId: string) => ['users', user, 'carts', cartId];

export const addProductToBasketApi = (
  {
    user,
    id,
    code,
    qty,
    cartId,
    pincode,
  }: Pick<AddToBasketPayload, 'user' | 'id' | 'code' | 'qty'> & CartTarget,
  { token }: { token: string },
) =>
  sendBackendRequest<AddToBasketResponse>({
    apiName: ADD_TO_CART_API_METHOD_NAME,
    method: 'POST',
    path: [...getCartPath(user, cartId), 'entries'],
    query: { id, code, qty, pincode: pincode || undefined },
    token,
    textAllowed: true,
  });

export const addGiftCardToBasketApi = (
  { user, code, qty = 1, cartId, ...receiver }: AddToBasketPayload & CartTarget,
  { token }: { token: string },
) => {
  const { receiverName = '', receiverEmail = '', receiverMobileNo = '', receiverMessage = '' } = receiver;
  return sendBackendRequest<AddToBasketResponse>({
    apiName: ADD_GIFTCARD_TO_CART_API_METHOD_NAME,
    method: 'POST',
    path: [...getCartPath(user, cartId), 'giftcard', 'entries'],
    query: { code, qty },
    json: { receiverName, receiverEmail, receiverMobileNo, receiverMessage },
    token,
    textAllowed: true,
  });
};

/** Names under which the web shop uses this code. */
export { addProductToBasketApi as addBasketApi };
