/** Actions with which the payment page starts workers if the cart is one in a store. */
import type { PaymentMethod } from '@/features/payment/state/paymentDetails';
import type { PointsRequest } from '@/features/payment/state/points';
import {
  ON_AFTER_SELF_CHECKOUT_PAGE_LOAD_SAGA,
  UPDATE_KVZ_POINTS,
  WATCH_CHANGE_INSTORE_PAYMENT_MODE_REQUEST,
  WATCH_CREATE_INSTORE_ORDER_REQUEST_SAGA,
} from './actionTypes';

/** Loads the billing details again. */
export const reloadInstoreBillingDetails = () => ({ type: ON_AFTER_SELF_CHECKOUT_PAGE_LOAD_SAGA });

export const selectInstorePaymentMethod = (userSelectedPaymentMethod: PaymentMethod) => ({
  type: WATCH_CHANGE_INSTORE_PAYMENT_MODE_REQUEST,
  payload: { userSelectedPaymentMethod },
});

export const applyInstoreRewardPoints = (payload: PointsRequest) => ({
  type: UPDATE_KVZ_POINTS.START,
  payload,
});

/** Starts the payment after a tap on PAY NOW. */
export const startInstorePayment = () => ({ type: WATCH_CREATE_INSTORE_ORDER_REQUEST_SAGA });

/** Names under which the web shop uses this code. */
export {
  applyInstoreRewardPoints as updateKvzPointsRequest,
  reloadInstoreBillingDetails as onAfterSelfCheckoutPageLoadAction,
  selectInstorePaymentMethod as requestForChangeInstorePaymentMode,
  startInstorePayment as createInstoreOrderAction,
};
