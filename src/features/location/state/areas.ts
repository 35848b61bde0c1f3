/**
 * List of the areas that the web shop delivers to. The app and the web shop share these actions, but no screen of the
 * app uses them. The list survives a restart.
 */
import { DELIVERY_LOCATION_REQUEST, SAVE_LOCATION_REQUEST } from '@/config/actionTypes';
import { createRequestActions, createRequestSlice } from '@/services/slices/requestSlice';
import type { RootState } from '@/shell/store/reducers';

export const {
  init: deliveryAreasInit,
  start: deliveryAreasRequest,
  success: deliveryAreasSuccess,
  failure: deliveryAreasFailure,
} = createRequestActions<object, object[]>(DELIVERY_LOCATION_REQUEST);

export const deliveryLocationReducer = createRequestSlice<object[]>(DELIVERY_LOCATION_REQUEST, {
  emptyData: [],
});

export const getDeliveryAreas = (state: RootState) => state.deliveryLocationReducer;

export const {
  init: saveLocationRequestInit,
  start: saveLocationRequest,
  success: saveLocationRequestSuccess,
  failure: saveLocationRequestFailure,
} = createRequestActions<{ areaCode: string }, object>(SAVE_LOCATION_REQUEST);

export const saveLocationReducer = createRequestSlice<object>(SAVE_LOCATION_REQUEST);

/** Names under which the web shop uses this code. */
export {
  deliveryAreasFailure as deliveryLocationRequestFailure,
  deliveryAreasInit as deliveryLocationRequestInit,
  deliveryAreasRequest as deliveryLocationRequest,
  deliveryAreasSuccess as deliveryLocationRequestSuccess,
  getDeliveryAreas as getDeliveryLocations,
};
