/**
 * Requests for orders that are placed before they are paid. They need no token, because the order's code identifies it.
 */
import { getApiBaseUrl } from '@/config/apiConfig';
import {
  QUICK_CHECKOUT_CREATE_PENDING_PAYMENT_TRANSACTION_API_METHOD_NAME,
  QUICK_CHECKOUT_PLACE_ORDER_API_METHOD_NAME,
} from '@/config/appConstants';
import { BUILD_CONCEPT, runtimePageProps } from '@/config/build';
import type { CartValidationResponse } from '@/services/alerts/errorDialogs';
import { buildUrl, request } from '@/services/http';

export interface PlacedOrderResponse {
  order?: { code?: string };
  cartValidationResponse?: CartValidationResponse & {
    authorizationResult?: {
      paymentStatus?: string;
      orderCode?: string;
      /** Query of the link that opens a UPI app. It describes the payment. */
      intentURIData?: string;
      qrPaymentCode?: string;
    };
  };
}

/** Returns a function that sends an order to this resource. */
const createOrderApi = (resource: string, apiName: string) => (json: object) =>
  request<PlacedOrderResponse>(buildUrl(getApiBaseUrl(BUILD_CONCEPT), ['quickCheckout', 'v2', resource]), {
    apiName,
    method: 'POST',
    headers: { 'Cache-Control': 'no-cache' },
    json,
  });

export const placeOrderApi = createOrderApi('placeorder', QUICK_CHECKOUT_PLACE_ORDER_API_METHOD_NAME);
export const createPendingOrderApi = createOrderApi(
  'createPendingPaymentTransaction',
  QUICK_CHECKOUT_CREATE_PENDING_PAYMENT_TRANSACTION_API_METHOD_NAME,
);

export function fetchPaymentStatus(orderCode: string) {
  const { country, lang } = runtimePageProps;
  const path = [country, lang, 'orders', 'payment-status', orderCode];
  return request<{ status?: string }>(buildUrl(getApiBaseUrl(BUILD_CONCEPT), path));
}

/** Names under which the web shop uses this code. */
export {
  createPendingOrderApi as createPendingPaymentTransactionApi,
  fetchPaymentStatus as verifyTransactionStatusApi,
};
