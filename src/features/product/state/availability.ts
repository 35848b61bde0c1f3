/** Nearby stores with the product, notifications when it is back in stock, and the shipping and return policy. */

import { NEAR_BY_STORES, NOTIFY_ME_REQUEST, SHIPPING_RETURN_REQUEST } from '@/config/actionTypes';
import { createRequestActions, createRequestSlice } from '@/services/slices/requestSlice';
import type { RootState } from '@/shell/store/reducers';

export interface NearbyStore {
  address?: string;
  workingHours?: string;
  /** Distance in kilometres. */
  distance?: number | string;
  latitude?: number | string;
  longitude?: number | string;
}

export interface NearbyStoresResponse {
  /** Code of the result, not a text for the shopper. */
  message?: string;
  nearByStores?: NearbyStore[];
}

export interface NearbyStoresRequest {
  custPincode: string;
  /** Whether to leave out stores that the backend considers far away. */
  distanceConstraint?: boolean;
}

export const {
  init: nearbyStoresInit,
  start: nearbyStoresRequest,
  success: nearbyStoresSuccess,
  failure: nearbyStoresFailure,
} = createRequestActions<NearbyStoresRequest, NearbyStoresResponse, { message: string }>(NEAR_BY_STORES);
export const nearByStoresReducer = createRequestSlice<NearbyStoresResponse, object, { message: string }>(
  NEAR_BY_STORES,
);
export const storeSearch = {
  init: nearbyStoresInit,
  start: nearbyStoresRequest,
  read: (state: RootState) => state.nearByStoresReducer,
};
export const getNearbyStoresData = (state: RootState) => state.nearByStoresReducer.data;
export const areNearbyStoresFetched = (state: RootState) => state.nearByStoresReducer.fetched;
export const areNearbyStoresFetching = (state: RootState) => state.nearByStoresReducer.fetching;

/** Request for an email when the product is back in stock. */
export interface NotifyMeRequest {
  email: string;
  /** Code of the chosen size, or of the colour if no size is chosen. */
  pid: string;
}

export interface Subscription {
  /** "pdp.notify.subscribed" if the request was successful. */
  code?: string;
  email: string;
}

export const {
  init: notifyMeInit,
  start: notifyMeStart,
  success: notifyMeSuccess,
  failure: notifyMeFailure,
} = createRequestActions<NotifyMeRequest, Subscription>(NOTIFY_ME_REQUEST);
export const subscriptionReducer = createRequestSlice<Subscription | null>(NOTIFY_ME_REQUEST, {
  emptyData: null,
});
export const getNotifyMeResponse = (state: RootState) => state.notifyMeReducer;
export const backInStockEmail = { init: notifyMeInit, start: notifyMeStart, read: getNotifyMeResponse };

export interface ShippingReturnRequest {
  /** Id of a department. */
  did?: string;
  /**
   * Hash of a signed-in shopper's user groups, which the backend returns at sign-in. If it is given, the request is
   * sent without a token.
   */
  userGrouphash?: string;
}

/** The shop's shipping and return policy. */
export interface ShippingReturnPolicy {
  shipping?: { shippingHeaders?: unknown[]; shippingTypes?: unknown[] };
  returns?: { returnSteps?: unknown[] };
  /** Id of the department, copied from the request. */
  did?: string;
}

export const {
  init: shippingReturnInit,
  start: shippingReturnRequest,
  success: shippingReturnSuccess,
  failure: shippingReturnFailure,
} = createRequestActions<ShippingReturnRequest, ShippingReturnPolicy>(SHIPPING_RETURN_REQUEST);
export const shippingReturnReducer = createRequestSlice<ShippingReturnPolicy>(SHIPPING_RETURN_REQUEST);

/** Names under which the web shop uses this code. */
export {
  areNearbyStoresFetched as getNearByStoresFetched,
  areNearbyStoresFetching as getNearByStoresFetching,
  getNearbyStoresData as getNearByStoresData,
  getNotifyMeResponse as notifyMeReducer,
  type NearbyStore as NearByStore,
  type NearbyStoresResponse as NearByStoresResponse,
  nearbyStoresFailure as nearByStoresFailure,
  nearbyStoresInit as nearByStoresInit,
  nearbyStoresRequest as nearByStores,
  nearbyStoresSuccess as nearByStoresSuccess,
  shippingReturnRequest as getShippingReturn,
};
