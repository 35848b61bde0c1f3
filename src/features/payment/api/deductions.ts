/**
 * Requests that apply or remove credit, reward points and gift cards, which pay for a part of the order. The backend
 * responds with the cart and its new total.
 */
import {
  QUICK_CHECKOUT_APPLY_GIFT_CARD_API_METHOD_NAME,
  QUICK_CHECKOUT_MY_CREDITS_API_METHOD_NAME,
  QUICK_CHECKOUT_REMOVE_GIFT_CARD_API_METHOD_NAME,
  QUICK_CHECKOUT_UPDATE_KVZ_POINTS_API_METHOD_NAME,
} from '@/config/appConstants';
import type { CartResponse } from '@/features/basket/state/cartResponse';
import { buildCartPath, getUserPathSegment } from '@/features/checkout/api/userPaths';
import { requestStoreViaWebShop } from '@/features/instore/api/storeRequests';
import {
  ApiError,
  JSON_HEADERS,
  type QueryParameters,
  type RequestOptions,
  sendBackendRequest,
} from '@/services/http';
import type { Shopper } from '@/services/session/shopper';
import type { CreditRequest } from '../state/deductions';
import type { GiftCardRemovalRequest, GiftCardRequest } from '../state/giftCards';
import type { PointsRequest } from '../state/points';

export const sendCreditUse = ({ walletSelected }: CreditRequest, shopper: Shopper) =>
  sendBackendRequest<CartResponse>({
    apiName: QUICK_CHECKOUT_MY_CREDITS_API_METHOD_NAME,
    method: 'POST',
    path: buildCartPath(shopper, 'selectWallet'),
    query: { walletSelected, fields: 'FULL' },
    headers: JSON_HEADERS,
    token: shopper.token,
  });

export const sendPointsRedemption = async ({ userKvzPoints }: PointsRequest, shopper: Shopper) => {
  const { cart = {} } = await sendBackendRequest<{ cart?: CartResponse }>({
    apiName: QUICK_CHECKOUT_UPDATE_KVZ_POINTS_API_METHOD_NAME,
    method: 'POST',
    path: ['users', getUserPathSegment(shopper), 'loyalty', 'redeemPoints'],
    query: { fields: 'DEFAULT' },
    form: { cartId: shopper.status._kvnub, redeemPoints: userKvzPoints },
    token: shopper.token,
  });
  return cart;
};

interface GiftCardRequestOptions extends RequestOptions {
  action: 'apply' | 'remove';
  isStoreOrder?: boolean;
  query?: QueryParameters;
}

const sendGiftCardRequest = <Response>(
  shopper: Shopper,
  { action, isStoreOrder, query, ...options }: GiftCardRequestOptions,
) =>
  isStoreOrder
    ? requestStoreViaWebShop<Response>(shopper, {
        ...options,
        method: 'POST',
        path: ['checkout', 'gift-card', action],
        query: { appId: 'Mobile', fields: 'FULL', ...query },
        headers: { 'Cache-Control': 'no-cache' },
      })
    : sendBackendRequest<Response>({
        ...options,
        method: 'POST',
        path: buildCartPath(shopper, 'gift-card', action),
        query: { fields: 'DEFAULT', ...query },
        headers: JSON_HEADERS,
        token: shopper.token,
      });

export const applyGiftCardApi = async (
  { pin, cardNumber, isStoreOrder }: GiftCardRequest,
  shopper: Shopper,
) => {
  const apiName = QUICK_CHECKOUT_APPLY_GIFT_CARD_API_METHOD_NAME;
  const response = await sendGiftCardRequest<CartResponse & { errors?: object[] }>(shopper, {
    apiName,
    action: 'apply',
    isStoreOrder,
    json: { pin, cardNumber },
  });
  // Some error responses have a success status.
  if (response.errors) throw new ApiError({ apiName, status: 400, ok: false, body: response });
  return response;
};

export const removeGiftCardApi = ({ giftCardPId, isStoreOrder }: GiftCardRemovalRequest, shopper: Shopper) =>
  sendGiftCardRequest<CartResponse>(shopper, {
    apiName: QUICK_CHECKOUT_REMOVE_GIFT_CARD_API_METHOD_NAME,
    action: 'remove',
    isStoreOrder,
    query: { giftCardPId },
  });

/** Names under which the web shop uses this code. */
export { sendCreditUse as myCreditsApi, sendPointsRedemption as updateKvzPointsApi };
