/** What pays for an order before any payment does. The services answer with what is left to pay. */
import {
  QUICK_CHECKOUT_APPLY_GIFT_CARD_API_METHOD_NAME,
  QUICK_CHECKOUT_MY_CREDITS_API_METHOD_NAME,
  QUICK_CHECKOUT_REMOVE_GIFT_CARD_API_METHOD_NAME,
  QUICK_CHECKOUT_UPDATE_KVZ_POINTS_API_METHOD_NAME,
} from '@/config/appConstants';
import type { CartAnswer } from '@/features/basket/state/cartAnswer';
import { cartPath, ownerOf } from '@/features/checkout/api/owner';
import { ownStoreRequest } from '@/features/instore/api/request';
import { ApiError, commerceRequest, JSON_HEADERS, type Query, type RequestOptions } from '@/services/http';
import type { Shopper } from '@/services/session/shopper';
import type { AppliedGiftCardKey, GiftCardEntry } from '../state/giftCards';
import type { RedeemedPoints } from '../state/points';
import type { CreditChoice } from '../state/tenders';

export const myCreditsApi = ({ walletSelected }: CreditChoice, shopper: Shopper) =>
  commerceRequest<CartAnswer>({
    apiName: QUICK_CHECKOUT_MY_CREDITS_API_METHOD_NAME,
    method: 'POST',
    path: cartPath(shopper, 'selectWallet'),
    query: { walletSelected, fields: 'FULL' },
    headers: JSON_HEADERS,
    token: shopper.token,
  });

export const updateKvzPointsApi = async ({ userKvzPoints }: RedeemedPoints, shopper: Shopper) => {
  const { cart = {} } = await commerceRequest<{ cart?: CartAnswer }>({
    apiName: QUICK_CHECKOUT_UPDATE_KVZ_POINTS_API_METHOD_NAME,
    method: 'POST',
    path: ['users', ownerOf(shopper), 'loyalty', 'redeemPoints'],
    query: { fields: 'DEFAULT' },
    form: { cartId: shopper.status._kvnub, redeemPoints: userKvzPoints },
    token: shopper.token,
  });
  return cart;
};

interface GiftCardRequestOptions extends RequestOptions {
  action: 'apply' | 'remove';
  isStoreOrder?: boolean;
  query?: Query;
}

const giftCardRequest = <Answer>(
  shopper: Shopper,
  { action, isStoreOrder, query, ...call }: GiftCardRequestOptions,
) =>
  isStoreOrder
    ? ownStoreRequest<Answer>(shopper, {
        ...call,
        method: 'POST',
        path: ['checkout', 'gift-card', action],
        query: { appId: 'Mobile', fields: 'FULL', ...query },
        headers: { 'Cache-Control': 'no-cache' },
      })
    : commerceRequest<Answer>({
        ...call,
        method: 'POST',
        path: cartPath(shopper, 'gift-card', action),
        query: { fields: 'DEFAULT', ...query },
        headers: JSON_HEADERS,
        token: shopper.token,
      });

export const applyGiftCardApi = async (
  { pin, cardNumber, isStoreOrder }: GiftCardEntry,
  shopper: Shopper,
) => {
  const apiName = QUICK_CHECKOUT_APPLY_GIFT_CARD_API_METHOD_NAME;
  const answer = await giftCardRequest<CartAnswer & { errors?: object[] }>(shopper, {
    apiName,
    action: 'apply',
    isStoreOrder,
    json: { pin, cardNumber },
  });
  // Some refusals come as a good answer.
  if (answer.errors) throw new ApiError({ apiName, status: 400, ok: false, body: answer });
  return answer;
};

export const removeGiftCardApi = ({ giftCardPId, isStoreOrder }: AppliedGiftCardKey, shopper: Shopper) =>
  giftCardRequest<CartAnswer>(shopper, {
    apiName: QUICK_CHECKOUT_REMOVE_GIFT_CARD_API_METHOD_NAME,
    action: 'remove',
    isStoreOrder,
    query: { giftCardPId },
  });
