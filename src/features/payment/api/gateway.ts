/** Who takes the shopper to their bank: one gateway for UPI, one for everything else. */
import { COMMON_PROD_ENVS_FOR_IMAGE_ENV } from '@/config/appConstants';
import { buildInfo } from '@/config/build';
import type { UserDetails } from '@/services/session/user';
import type { PaymentData, PaymentDetails } from '../state/paymentDetails';
import type { GatewayData } from './transaction';

export interface Payment {
  method: PaymentDetails['selectedPaymentMethod'];
  /** What the shopper entered for it. */
  entered: PaymentData;
  gatewayData: GatewayData;
  orderCode?: string;
  /** Of the bank that takes something off. */
  offerKey?: string;
  payer: UserDetails;
}

export interface PaymentResult {
  /** "ERROR": no bank has been asked, or nobody knows what it said. */
  type: 'SUCCESS' | 'FAILURE' | 'CANCELLATION' | 'ERROR';
  transactionId?: string;
}

/** Reports what comes of the payment, the first time truly. Gives the way to stop listening. */
export type PaymentGateway = (payment: Payment, report: (result: PaymentResult) => void) => () => void;

/** "0": money moves. */
export const environment = COMMON_PROD_ENVS_FOR_IMAGE_ENV.includes(buildInfo.build) ? '0' : '1';
