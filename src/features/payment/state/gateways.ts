/** Who carries out a payment, and what the Paytm checkout needs for one. */
import { actionSlice } from '@/services/slices/plainSlice';

export const PAYU = 'PayU';
export const PAYTM = 'paytm';

export interface PaymentGatewayDetails {
  /** `PAYU`, `PAYTM`, or empty before the bill. */
  paymentProvider: string;
  customerId: string;
  customerNumber: string;
  customerEmailId: string;
  paymentGatewayUrl: string;
  merchant_identifier: string;
}

export const PAYMENT_GATEWAY_DETAILS_INITIAL_REDUX_STATE: PaymentGatewayDetails = {
  paymentProvider: '',
  customerId: '',
  customerNumber: '',
  customerEmailId: '',
  paymentGatewayUrl: '',
  merchant_identifier: '',
};

interface PaytmOrder {
  orderId: string;
  token: string;
  tokenType: string;
  amount: number | string;
}
interface PaytmGateway {
  showPaytmGatewayModal: boolean;
  orderDetails: PaytmOrder;
}

export const DEFAULT_PAYTM_GATEWAY_DETAILS_REDUX_STATE: PaytmGateway = {
  showPaytmGatewayModal: false,
  orderDetails: { orderId: '', token: '', tokenType: 'TXN_TOKEN', amount: '' },
};

export const {
  reducer: paytmGatewayDetailsReducer,
  actions: { updatePaytmGatewayDetailsAction, resetPaytmGatewayDetailsAction },
} = actionSlice(DEFAULT_PAYTM_GATEWAY_DETAILS_REDUX_STATE, {
  updatePaytmGatewayDetailsAction: [
    'UPDATE_PAYTM_GATEWAY_DETAILS_STATE',
    (
      last,
      {
        showPaytmGatewayModal = false,
        orderDetails,
      }: { showPaytmGatewayModal?: boolean; orderDetails?: Partial<PaytmOrder> },
    ) => ({ showPaytmGatewayModal, orderDetails: { ...last.orderDetails, ...orderDetails } }),
  ],
  resetPaytmGatewayDetailsAction: [
    'RESET_PAYTM_GATEWAY_DETAILS_STATE',
    () => DEFAULT_PAYTM_GATEWAY_DETAILS_REDUX_STATE,
  ],
});
