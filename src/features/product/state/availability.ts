/** Nearby stores with the product, notifications when it is back in stock, and the shipping and return policy. */

import { NEAR_BY_STORES, NOTIFY_ME_REQUEST, SHIPPING_RETURN_REQUEST } from '@/config/actionTypes';
import { createRequestActions, createRequestSlice } from '@/services/slices/requestSlice';
import type { RootState } from '@/shell/store/reducers';

export interface NearByStore {
  address?: string;
  workingHours?: string;
  /** Distance in kilometres. */
  distance?: number | string;
  latitude?: number | string;
  longitude?: number | string;
}

export interface NearByStoresResponse {
  /** Code of the result, not a text for the shopper. */
  message?: string;
  nearByStores?: NearByStore[];
}

export interface NearByStoresRequest {
  custPincode: string;
  /** Whether to leave out stores that the backend considers far away. */
  distanceConstraint?: boolean;
}

export const {
  init: nearByStoresInit,
  start: nearByStores,
  success: nearByStoresSuccess,
  failure: nearByStoresFailure,
} = createRequestActions<NearByStoresRequest, NearByStoresResponse, { message: string }>(NEAR_BY_STORES);
export const nearByStoresReducer = createRequestSlice<NearByStoresResponse, object, { message: string }>(
  NEAR_BY_STORES,
);
export const storeSearch = {
  init: nearByStoresInit,
  start: nearByStores,
  read: (state: RootState) => state.nearByStoresReducer,
};
export const getNearByStoresData = (state: RootState) => state.nearByStoresReducer.data;
export const getNearByStoresFetched = (state: RootState) => state.nearByStoresReducer.fetched;
export const getNearByStoresFetching = (state: RootState) => state.nearByStoresReducer.fetching;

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
export const notifyMeReducer = (state: RootState) => state.notifyMeReducer;
export const subscription = { init: notifyMeInit, start: notifyMeStart, read: notifyMeReducer };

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
  start: getShippingReturn,
  success: shippingReturnSuccess,
  failure: shippingReturnFailure,
} = createRequestActions<ShippingReturnRequest, ShippingReturnPolicy>(SHIPPING_RETURN_REQUEST);
export const shippingReturnReducer = createRequestSlice<ShippingReturnPolicy>(SHIPPING_RETURN_REQUEST);
