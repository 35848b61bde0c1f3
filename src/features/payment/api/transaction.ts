import { CREATE_PAYMENT_TRANSACTION_API_METHOD_NAME } from '@/config/appConstants';
import { ownerOf } from '@/features/checkout/api/owner';
import type { CartValidationResponse } from '@/services/alerts/handleGenericError';
import { commerceRequest } from '@/services/http';
import type { Shopper } from '@/services/session/shopper';

/** What the payment gateway is to be told, in its own names. */
export interface GatewayData {
  key?: string;
  txnid?: string;
  amount?: string;
  productinfo?: string;
  firstname?: string;
  email?: string;
  phone?: string;
  surl?: string;
  furl?: string;
  user_credentials?: string;
  udf1?: string;
  udf2?: string;
  udf3?: string;
  udf4?: string;
  udf5?: string;
  hash?: string;
  /** The bank's page. */
  auth_txn_url?: string;
  /** Of net banking, or of the wallet. */
  bankCode?: string;
  /** The page on which an order to be paid later begins. */
  acsTemplate?: string;
  /** Stands for a saved card. */
  store_card_token?: string;
}

export interface PaymentTransaction {
  /** The order's code. What needs no bank is ordered by now; anything else once the bank approves. */
  transaction?: { code?: string };
  kvnPayuData?: GatewayData;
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
