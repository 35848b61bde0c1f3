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
export const onAfterSelfCheckoutPageLoadAction = () => ({ type: ON_AFTER_SELF_CHECKOUT_PAGE_LOAD_SAGA });

export const requestForChangeInstorePaymentMode = (userSelectedPaymentMethod: PaymentMethod) => ({
  type: WATCH_CHANGE_INSTORE_PAYMENT_MODE_REQUEST,
  payload: { userSelectedPaymentMethod },
});

export const updateKvzPointsRequest = (payload: PointsRequest) => ({
  type: UPDATE_KVZ_POINTS.START,
  payload,
});

/** Starts the payment after a tap on PAY NOW. */
export const createInstoreOrderAction = () => ({ type: WATCH_CREATE_INSTORE_ORDER_REQUEST_SAGA });
