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

export const loadStoreOrders = (payload: StoreOrdersRequest) => ({ type: OFFLINE_TO_ONLINE_START, payload });
export const loadStoreOrdersSuccess = (payload: StoreOrders) => ({
  type: OFFLINE_TO_ONLINE_FULFILLED,
  payload,
});
export const loadStoreOrdersFailure = (payload: ApiFailure) => ({
  type: OFFLINE_TO_ONLINE_REJECTED,
  payload,
});
export const loadStoreOrdersReset = () => ({ type: OFFLINE_TO_ONLINE_CLEAR });

interface OrderData {
  error: null | ApiFailure;
  data: StoreOrders;
}
const NO_ORDERS: OrderData = { error: null, data: {} };

const ordersSlice = createSliceWithActions(NO_ORDERS, {
  setStoreOrders: [
    OFFLINE_TO_ONLINE_ORDER_DATA_FULFILLED,
    (_state, data: StoreOrders) => ({ error: null, data }),
  ],
  setStoreOrdersError: [
    OFFLINE_TO_ONLINE_ORDER_DATA_REJECTED,
    (_state, error: ApiFailure) => ({ error, data: {} }),
  ],
  clearStoreOrders: [OFFLINE_TO_ONLINE_ORDER_DATA_CLEAR, () => NO_ORDERS],
});
export const storeOrdersReducer = ordersSlice.reducer;
export const { setStoreOrders, setStoreOrdersError, clearStoreOrders } = ordersSlice.actions;

const NOT_SELECTED: { data: object } = { data: {} };

const selectedOrderSlice = createSliceWithActions(NOT_SELECTED, {
  selectStoreOrder: [OFFLINE_TO_ONLINE_USER_SELECTED_ORDER, (_state, data: object) => ({ data })],
  deselectStoreOrder: [OFFLINE_TO_ONLINE_CLEAR_USER_SELECTED_ORDER, () => NOT_SELECTED],
});
export const selectedOrderReducer = selectedOrderSlice.reducer;
export const { selectStoreOrder, deselectStoreOrder } = selectedOrderSlice.actions;

export const processingReducer = createFlagSlice(
  OFFLINE_TO_ONLINE_SHOW_PROCESSING_LOADER,
  OFFLINE_TO_ONLINE_HIDE_PROCESSING_LOADER,
);
export const showStoreOrdersProcessing = () => ({ type: OFFLINE_TO_ONLINE_SHOW_PROCESSING_LOADER });
export const hideStoreOrdersProcessing = () => ({ type: OFFLINE_TO_ONLINE_HIDE_PROCESSING_LOADER });

/** Names under which the web shop uses this code. */
export {
  clearStoreOrders as getOfflineToOnlineOrderDataReset,
  deselectStoreOrder as clearOfflineToOnlineSelectedOrder,
  hideStoreOrdersProcessing as hideOfflineToOnlineProcessing,
  loadStoreOrders as offlineToOnline,
  loadStoreOrdersFailure as offlineToOnlineFailure,
  loadStoreOrdersReset as offlineToOnlineReset,
  loadStoreOrdersSuccess as offlineToOnlineSuccess,
  selectStoreOrder as addOfflineToOnlineSelectedOrder,
  setStoreOrders as getOfflineToOnlineOrderDataSuccess,
  setStoreOrdersError as getOfflineToOnlineOrderDataFailure,
  showStoreOrdersProcessing as showOfflineToOnlineProcessing,
};
