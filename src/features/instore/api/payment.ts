/** Requests that pay for a cart in a store. */
import {
  QUICK_CHECKOUT_UPDATE_KVZ_POINTS_API_METHOD_NAME,
  SELF_CHECKOUT_CREATE_PENDING_PAYMENT_TRANSACTION_API_METHOD_NAME,
  SELF_CHECKOUT_GET_BILLING_DETAILS_API_METHOD_NAME,
  SELF_CHECKOUT_PLACE_ORDER_API_METHOD_NAME,
} from '@/config/appConstants';
import { isCartNotFound } from '@/features/basket/api/cart';
import type { CartResponse } from '@/features/basket/state/cartResponse';
import type { BillingDetails } from '@/features/payment/state/billingDetails';
import type { PointsRequest } from '@/features/payment/state/points';
import { JSON_HEADERS } from '@/services/http';
import type { Shopper } from '@/services/session/shopper';
import { instoreGetCartApi } from './cart';
import { ANY_SUCCESS_STATUS, requestStoreViaWebShop } from './storeRequests';

interface CartProblem {
  statusCode?: string;
  /** Values for the error message. The first one may be an amount. */
  params?: unknown[];
}
/** Part of a response that contains the reasons why the cart can't be paid. */
export interface CartCheckResponse {
  result?: {
    cartValidationResponse?: {
      globalErrors?: CartProblem[];
      /** Problems with single items, by entry number. */
      cartEntryErrors?: Record<string, CartProblem>;
    };
    cart?: { totalUnitCount?: number };
  };
}

export interface StoreBillingDetails extends Omit<BillingDetails, 'supportedWallets'>, CartCheckResponse {
  /** Names of the wallets, by their codes. */
  supportedWallets?: Record<string, string>;
}

export const fetchInstoreBillingDetailsApi = (_query: object, shopper: Shopper) =>
  requestStoreViaWebShop<StoreBillingDetails>(shopper, {
    apiName: SELF_CHECKOUT_GET_BILLING_DETAILS_API_METHOD_NAME,
    path: ['checkout', 'billingDetails'],
    headers: JSON_HEADERS,
  });

/**
 * Fetches the cart with this ID. Returns an empty cart if it has been ordered, because the shopper then has another cart
 * in the store, or none.
 */
export async function fetchUnpaidCartApi(
  { cartId }: { cartId: string },
  shopper: Shopper,
): Promise<CartResponse> {
  try {
    const cart = await instoreGetCartApi({}, shopper);
    return cart.code === cartId ? cart : {};
  } catch (error) {
    if (isCartNotFound(error)) return {};
    throw error;
  }
}

const NO_CACHE_HEADERS = { 'Cache-Control': 'no-cache' };

export const sendInstorePointsRedemption = async ({ userKvzPoints }: PointsRequest, shopper: Shopper) => {
  const { cart = {} } = await requestStoreViaWebShop<{ cart?: CartResponse }>(shopper, {
    apiName: QUICK_CHECKOUT_UPDATE_KVZ_POINTS_API_METHOD_NAME,
    method: 'POST',
    path: ['checkout', 'redeemPoints'],
    form: { cartId: shopper.status._kvnubInstore, redeemPoints: userKvzPoints },
    headers: NO_CACHE_HEADERS,
  });
  return cart;
};

export interface StoreOrderResponse extends CartCheckResponse {
  order?: { code?: string };
  cartValidationResponse?: {
    authorizationResult?: {
      orderCode?: string;
      paymentStatus?: string;
      /** Query of the link that opens a UPI app for this payment. */
      intentURIData?: string;
      /** Data for the payment gateway as JSON, or the HTML of the gateway's page. */
      encodedHtml?: string;
    };
  };
}

const sendCheckoutRequest = (shopper: Shopper, resource: string, apiName: string, order: object) =>
  requestStoreViaWebShop<StoreOrderResponse>(shopper, {
    apiName,
    method: 'POST',
    path: ['checkout', resource],
    json: order,
    headers: NO_CACHE_HEADERS,
    expectedStatus: ANY_SUCCESS_STATUS,
  });

export const placeInstoreOrderApi = (order: object, shopper: Shopper) =>
  sendCheckoutRequest(shopper, 'placeOrder', SELF_CHECKOUT_PLACE_ORDER_API_METHOD_NAME, order);

/** Prepares the payment of an order, for example in a UPI app. */
export const createPendingInstorePayment = (order: object, shopper: Shopper) =>
  sendCheckoutRequest(
    shopper,
    'createPendingPaymentTransaction',
    SELF_CHECKOUT_CREATE_PENDING_PAYMENT_TRANSACTION_API_METHOD_NAME,
    order,
  );

/** Names under which the web shop uses this code. */
export {
  createPendingInstorePayment as instoreCreatePendingPaymentTransactionApi,
  sendInstorePointsRedemption as updateKvzPointsApi,
};
