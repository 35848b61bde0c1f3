/**
 * Requests that change a single entry of a cart. Load the cart before each request, because removing an entry renumbers
 * the entries after it.
 */
import {
  MOVE_ITEM_TO_FAVOURITE_LIST_API_METHOD_NAME,
  REMOVE_ITEM_FROM_CART_METHOD_NAME,
} from '@/config/appConstants';
import { getAppPlatform, sendBackendRequest } from '@/services/http';
import type { Shopper } from '@/services/session/shopper';
import { UPDATE_BASKET_ITEM_QTY_METHOD_NAME } from '../state/messages';

interface EntryQuery {
  entryNumber: number;
  isGiftCard?: boolean;
}

const getEntryPath = (entryNumber: number, { user, status: { _kvnub: cartId } }: Shopper) => [
  'users',
  user,
  'carts',
  cartId,
  'entries',
  entryNumber,
];

export const removeBasketItemApi = ({ entryNumber, isGiftCard }: EntryQuery, shopper: Shopper) =>
  sendBackendRequest<unknown>({
    apiName: REMOVE_ITEM_FROM_CART_METHOD_NAME,
    method: 'DELETE',
    path: getEntryPath(entryNumber, shopper),
    query: { fields: 'BASIC', isGc: isGiftCard || undefined },
    headers: { 'Content-Type': 'application/json' },
    token: shopper.token,
    textAllowed: true,
  });

export const updateBasketItemQtyApi = (
  { entryNumber, isGiftCard, code, qty }: EntryQuery & { code: string; qty: number },
  shopper: Shopper,
) =>
  sendBackendRequest<unknown>({
    apiName: UPDATE_BASKET_ITEM_QTY_METHOD_NAME,
    method: 'PATCH',
    path: getEntryPath(entryNumber, shopper),
    query: { isGc: isGiftCard || undefined },
    form: { code, appId: getAppPlatform(), qty, fields: 'DEFAULT' },
    token: shopper.token,
    textAllowed: true,
  });

/** Moves an entry from the cart to the favourites in one request. Only the status 200 confirms that it was moved. */
export const moveItemToFavouriteListApi = (
  { entryNumber, productcode }: { entryNumber: number; productcode: string },
  shopper: Shopper,
) =>
  sendBackendRequest<unknown>({
    apiName: MOVE_ITEM_TO_FAVOURITE_LIST_API_METHOD_NAME,
    method: 'DELETE',
    path: [...getEntryPath(entryNumber, shopper), 'moveToWishlist'],
    query: { productCode: productcode, fields: 'BASIC' },
    token: shopper.token,
    textAllowed: true,
    expectedStatus: 200,
  });
