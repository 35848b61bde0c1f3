/** Types and settings of both payment gateways. One gateway is for UPI, the other for all other payment methods. */
import { COMMON_PROD_ENVS_FOR_IMAGE_ENV } from '@/config/appConstants';
import { buildInfo } from '@/config/build';
import type { UserDetails } from '@/services/session/user';
import type { PaymentData, PaymentDetails } from '../state/paymentDetails';
import type { GatewayData } from './transaction';

export interface Payment {
  method: PaymentDetails['selectedPaymentMethod'];
  /** What the shopper has entered for the payment method, such as a card or a UPI ID. */
  paymentData: PaymentData;
  gatewayData: GatewayData;
  orderCode?: string;
  /** Key of the bank's offer, if the cart has one. */
  offerKey?: string;
  payer: UserDetails;
}

export interface PaymentResult {
  /** "ERROR" means that the bank wasn't reached, or that its decision is unknown. */
  type: 'SUCCESS' | 'FAILURE' | 'CANCELLATION' | 'ERROR';
  transactionId?: string;
}

/**
 * Starts the payment. May call `reportResult` several times, but only the first result is reliable. Returns a function
 * that stops listening for results.
 */
export type PaymentGateway = (payment: Payment, reportResult: (result: PaymentResult) => void) => () => void;

/** Environment for the payment SDKs: "0" for real payments, "1" for tests. */
export const sdkEnvironment = COMMON_PROD_ENVS_FOR_IMAGE_ENV.includes(buildInfo.build) ? '0' : '1';
