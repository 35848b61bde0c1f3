/** Payment gateways, and the order data that the Paytm checkout needs. */
import { createSliceWithActions } from '@/services/slices/plainSlice';

export const PAYU = 'PayU';
export const PAYTM = 'paytm';

export interface PaymentGatewayDetails {
  /** `PAYU` or `PAYTM`. Empty until the billing details have loaded. */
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
} = createSliceWithActions(DEFAULT_PAYTM_GATEWAY_DETAILS_REDUX_STATE, {
  updatePaytmGatewayDetailsAction: [
    'UPDATE_PAYTM_GATEWAY_DETAILS_STATE',
    (
      state,
      {
        showPaytmGatewayModal = false,
        orderDetails,
      }: { showPaytmGatewayModal?: boolean; orderDetails?: Partial<PaytmOrder> },
    ) => ({ showPaytmGatewayModal, orderDetails: { ...state.orderDetails, ...orderDetails } }),
  ],
  resetPaytmGatewayDetailsAction: [
    'RESET_PAYTM_GATEWAY_DETAILS_STATE',
    () => DEFAULT_PAYTM_GATEWAY_DETAILS_REDUX_STATE,
  ],
});
