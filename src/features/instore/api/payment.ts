/** Paying for a cart in the store that the shopper stands in. */
import {
  QUICK_CHECKOUT_UPDATE_KVZ_POINTS_API_METHOD_NAME,
  SELF_CHECKOUT_CREATE_PENDING_PAYMENT_TRANSACTION_API_METHOD_NAME,
  SELF_CHECKOUT_GET_BILLING_DETAILS_API_METHOD_NAME,
  SELF_CHECKOUT_PLACE_ORDER_API_METHOD_NAME,
} from '@/config/appConstants';
import { isCartLost } from '@/features/basket/api/cart';
import type { CartAnswer } from '@/features/basket/state/cartAnswer';
import type { BillingDetails } from '@/features/payment/state/bill';
import type { RedeemedPoints } from '@/features/payment/state/points';
import { JSON_HEADERS } from '@/services/http';
import type { Shopper } from '@/services/session/shopper';
import { instoreGetCartApi } from './cart';
import { ownStoreRequest } from './request';

interface CartProblem {
  statusCode?: string;
  /** The first may be an amount. */
  params?: unknown[];
}
/** What a store finds wrong with a cart. */
export interface Checked {
  result?: {
    cartValidationResponse?: {
      globalErrors?: CartProblem[];
      /** By the number of the entry. */
      cartEntryErrors?: Record<string, CartProblem>;
    };
    cart?: { totalUnitCount?: number };
  };
}

export interface StoreBill extends Omit<BillingDetails, 'supportedWallets'>, Checked {
  /** Names by code. */
  supportedWallets?: Record<string, string>;
}

export const fetchInstoreBillingDetailsApi = (_query: object, shopper: Shopper) =>
  ownStoreRequest<StoreBill>(shopper, {
    apiName: SELF_CHECKOUT_GET_BILLING_DETAILS_API_METHOD_NAME,
    path: ['checkout', 'billingDetails'],
    headers: JSON_HEADERS,
  });

/** Empty once it is ordered: by then the store has another cart for the shopper. */
export async function unpaidCartApi({ cartId }: { cartId: string }, shopper: Shopper): Promise<CartAnswer> {
  try {
    const cart = await instoreGetCartApi({}, shopper);
    return cart.code === cartId ? cart : {};
  } catch (error) {
    if (isCartLost(error)) return {};
    throw error;
  }
}

const NO_CACHE_HEADERS = { 'Cache-Control': 'no-cache' };

export const updateKvzPointsApi = async ({ userKvzPoints }: RedeemedPoints, shopper: Shopper) => {
  const { cart = {} } = await ownStoreRequest<{ cart?: CartAnswer }>(shopper, {
    apiName: QUICK_CHECKOUT_UPDATE_KVZ_POINTS_API_METHOD_NAME,
    method: 'POST',
    path: ['checkout', 'redeemPoints'],
    form: { cartId: shopper.status._kvnubInstore, redeemPoints: userKvzPoints },
    headers: NO_CACHE_HEADERS,
  });
  return cart;
};

export interface StoreOrder extends Checked {
  order?: { code?: string };
  cartValidationResponse?: {
    authorizationResult?: {
      orderCode?: string;
      paymentStatus?: string;
      /** What a UPI app is opened with. */
      intentURIData?: string;
      /** What the gateway is to be told, as JSON; or its page. */
      encodedHtml?: string;
    };
  };
}

const createOrderApi = (resource: string, apiName: string) => (json: object, shopper: Shopper) =>
  ownStoreRequest<StoreOrder>(shopper, {
    apiName,
    method: 'POST',
    path: ['checkout', resource],
    json,
    headers: NO_CACHE_HEADERS,
    onlyStatus: undefined,
  });

export const placeInstoreOrderApi = createOrderApi('placeOrder', SELF_CHECKOUT_PLACE_ORDER_API_METHOD_NAME);
export const instoreCreatePendingPaymentTransactionApi = createOrderApi(
  'createPendingPaymentTransaction',
  SELF_CHECKOUT_CREATE_PENDING_PAYMENT_TRANSACTION_API_METHOD_NAME,
);
