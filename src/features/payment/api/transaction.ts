import { CREATE_PAYMENT_TRANSACTION_API_METHOD_NAME } from '@/config/appConstants';
import { getUserPathSegment } from '@/features/checkout/api/userPaths';
import type { CartValidationResponse } from '@/services/alerts/errorDialogs';
import { sendBackendRequest } from '@/services/http';
import type { Shopper } from '@/services/session/shopper';

/** Data from the backend for the payment gateway. The field names are the gateway's. */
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
  /** Address of the bank's page. */
  auth_txn_url?: string;
  /** Code of the bank or the wallet that the shopper has chosen. */
  bankCode?: string;
  /** HTML of the lender's page, for pay later. */
  acsTemplate?: string;
  /** Identifies a saved card. */
  store_card_token?: string;
}

export interface PaymentTransaction {
  /** Contains the order's code. If a bank payment is needed, the order only exists once the bank has approved it. */
  transaction?: { code?: string };
  kvnPayuData?: GatewayData;
  cartValidationResponse?: CartValidationResponse;
}

export const createPaymentTransactionApi = (body: object, shopper: Shopper) =>
  sendBackendRequest<PaymentTransaction>({
    apiName: CREATE_PAYMENT_TRANSACTION_API_METHOD_NAME,
    method: 'POST',
    path: ['users', getUserPathSegment(shopper), 'preparePaymentTransactionRequest'],
    query: {},
    json: { ...body, reactNativeEnabled: true },
    headers: { 'Cache-Control': 'no-cache' },
    token: shopper.token,
  });
