/** Orders that the shopper placed in stores. Only the web shop uses them, for recommendations. */
import {
  OFFLINE_TO_ONLINE_CLEAR,
  OFFLINE_TO_ONLINE_CLEAR_USER_SELECTED_ORDER,
  OFFLINE_TO_ONLINE_FULFILLED,
  OFFLINE_TO_ONLINE_HIDE_PROCESSING_LOADER,
  OFFLINE_TO_ONLINE_ORDER_DATA_CLEAR,
  OFFLINE_TO_ONLINE_ORDER_DATA_FULFILLED,
  OFFLINE_TO_ONLINE_ORDER_DATA_REJECTED,
  OFFLINE_TO_ONLINE_REJECTED,
  OFFLINE_TO_ONLINE_SHOW_PROCESSING_LOADER,
  OFFLINE_TO_ONLINE_START,
  OFFLINE_TO_ONLINE_USER_SELECTED_ORDER,
} from '@/config/actionTypes';
import type { ApiFailure } from '@/services/http';
import { createFlagSlice, createSliceWithActions } from '@/services/slices/plainSlice';

export interface StoreOrdersRequest {
  /** The shopper's mobile number. */
  offlineToOnlineUserId: string;
  offlineToOnlineOrderId?: string;
}

export interface StoreOrders {
  entries?: object[];
}

export const offlineToOnline = (payload: StoreOrdersRequest) => ({ type: OFFLINE_TO_ONLINE_START, payload });
export const offlineToOnlineSuccess = (payload: StoreOrders) => ({
  type: OFFLINE_TO_ONLINE_FULFILLED,
  payload,
});
export const offlineToOnlineFailure = (payload: ApiFailure) => ({
  type: OFFLINE_TO_ONLINE_REJECTED,
  payload,
});
export const offlineToOnlineReset = () => ({ type: OFFLINE_TO_ONLINE_CLEAR });

interface OrderData {
  error: null | ApiFailure;
  data: StoreOrders;
}
const NO_ORDERS: OrderData = { error: null, data: {} };

const ordersSlice = createSliceWithActions(NO_ORDERS, {
  getOfflineToOnlineOrderDataSuccess: [
    OFFLINE_TO_ONLINE_ORDER_DATA_FULFILLED,
    (_state, data: StoreOrders) => ({ error: null, data }),
  ],
  getOfflineToOnlineOrderDataFailure: [
    OFFLINE_TO_ONLINE_ORDER_DATA_REJECTED,
    (_state, error: ApiFailure) => ({ error, data: {} }),
  ],
  getOfflineToOnlineOrderDataReset: [OFFLINE_TO_ONLINE_ORDER_DATA_CLEAR, () => NO_ORDERS],
});
export const storeOrdersReducer = ordersSlice.reducer;
export const {
  getOfflineToOnlineOrderDataSuccess,
  getOfflineToOnlineOrderDataFailure,
  getOfflineToOnlineOrderDataReset,
} = ordersSlice.actions;

const NOT_SELECTED: { data: object } = { data: {} };

const selectedOrderSlice = createSliceWithActions(NOT_SELECTED, {
  addOfflineToOnlineSelectedOrder: [
    OFFLINE_TO_ONLINE_USER_SELECTED_ORDER,
    (_state, data: object) => ({ data }),
  ],
  clearOfflineToOnlineSelectedOrder: [OFFLINE_TO_ONLINE_CLEAR_USER_SELECTED_ORDER, () => NOT_SELECTED],
});
export const selectedOrderReducer = selectedOrderSlice.reducer;
export const { addOfflineToOnlineSelectedOrder, clearOfflineToOnlineSelectedOrder } =
  selectedOrderSlice.actions;

export const processingReducer = createFlagSlice(
  OFFLINE_TO_ONLINE_SHOW_PROCESSING_LOADER,
  OFFLINE_TO_ONLINE_HIDE_PROCESSING_LOADER,
);
export const showOfflineToOnlineProcessing = () => ({ type: OFFLINE_TO_ONLINE_SHOW_PROCESSING_LOADER });
export const hideOfflineToOnlineProcessing = () => ({ type: OFFLINE_TO_ONLINE_HIDE_PROCESSING_LOADER });
