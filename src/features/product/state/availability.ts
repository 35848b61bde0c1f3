/** Where and when the shopper can get the product. */

import { NEAR_BY_STORES, NOTIFY_ME_REQUEST, SHIPPING_RETURN_REQUEST } from '@/config/actionTypes';
import { requestActions, requestSlice } from '@/services/slices/requestSlice';
import type { RootState } from '@/shell/store/reducers';

export interface NearByStore {
  address?: string;
  workingHours?: string;
  /** In kilometres. */
  distance?: number | string;
  latitude?: number | string;
  longitude?: number | string;
}

export interface NearByStoresResponse {
  /** The outcome's code. */
  message?: string;
  nearByStores?: NearByStore[];
}

export interface NearByStoresRequest {
  custPincode: string;
  /** Leaves out the stores that the services count as far. */
  distanceConstraint?: boolean;
}

export const {
  init: nearByStoresInit,
  start: nearByStores,
  success: nearByStoresSuccess,
  failure: nearByStoresFailure,
} = requestActions<NearByStoresRequest, NearByStoresResponse, { message: string }>(NEAR_BY_STORES);
export const nearByStoresReducer = requestSlice<NearByStoresResponse, object, { message: string }>(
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

/** A mail to the shopper once the product is back in stock. */
export interface NotifyMeRequest {
  email: string;
  /** The size's code, or the colour's while no size is chosen. */
  pid: string;
}

export interface Subscription {
  /** "pdp.notify.subscribed": done. */
  code?: string;
  email: string;
}

export const {
  init: notifyMeInit,
  start: notifyMeStart,
  success: notifyMeSuccess,
  failure: notifyMeFailure,
} = requestActions<NotifyMeRequest, Subscription>(NOTIFY_ME_REQUEST);
export const subscriptionReducer = requestSlice<Subscription | null>(NOTIFY_ME_REQUEST, { empty: null });
export const notifyMeReducer = (state: RootState) => state.notifyMeReducer;
export const subscription = { init: notifyMeInit, start: notifyMeStart, read: notifyMeReducer };

export interface ShippingReturnRequest {
  did?: string;
  /** With it, the web shop asks without a token. */
  userGrouphash?: string;
}

/** How the shop ships and takes back. */
export interface ShippingReturn {
  shipping?: { shippingHeaders?: unknown[]; shippingTypes?: unknown[] };
  returns?: { returnSteps?: unknown[] };
  /** As it was asked with. */
  did?: string;
}

export const {
  init: shippingReturnInit,
  start: getShippingReturn,
  success: shippingReturnSuccess,
  failure: shippingReturnFailure,
} = requestActions<ShippingReturnRequest, ShippingReturn>(SHIPPING_RETURN_REQUEST);
export const shippingReturnReducer = requestSlice<ShippingReturn>(SHIPPING_RETURN_REQUEST);
