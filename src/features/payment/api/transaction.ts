import { CREATE_PAYMENT_TRANSACTION_API_METHOD_NAME } from '@/config/appConstants';
import { ownerOf } from '@/features/checkout/api/owner';
import type { CartValidationResponse } from '@/services/alerts/handleGenericError';
import { commerceRequest } from '@/services/http';
import type { Shopper } from '@/services/session/shopper';

export interface PaymentTransaction {
  /** The order's code. What needs no bank is ordered by now; anything else once the bank approves. */
  transaction?: { code?: string };
  cartValidationResponse?: CartValidationResponse;
}

export const createPaymentTransactionApi = (body: object, shopper: Shopper) =>
  commerceRequest<PaymentTransaction>({
    apiName: CREATE_PAYMENT_TRANSACTION_API_METHOD_NAME,
    method: 'POST',
    path: ['users', ownerOf(shopper), 'preparePaymentTransactionRequest'],
    query: {},
    json: { ...body, reactNativeEnabled: true },
    headers: { 'Cache-Control': 'no-cache' },
    token: shopper.token,
  });
