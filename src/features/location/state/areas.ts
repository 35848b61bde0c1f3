/**
 * List of the areas that the web shop delivers to. The app and the web shop share these actions, but no screen of the
 * app uses them. The list survives a restart.
 */
import { DELIVERY_LOCATION_REQUEST, SAVE_LOCATION_REQUEST } from '@/config/actionTypes';
import { createRequestActions, createRequestSlice } from '@/services/slices/requestSlice';
import type { RootState } from '@/shell/store/reducers';

export const {
  init: deliveryLocationRequestInit,
  start: deliveryLocationRequest,
  success: deliveryLocationRequestSuccess,
  failure: deliveryLocationRequestFailure,
} = createRequestActions<object, object[]>(DELIVERY_LOCATION_REQUEST);

export const deliveryLocationReducer = createRequestSlice<object[]>(DELIVERY_LOCATION_REQUEST, {
  emptyData: [],
});

export const getDeliveryLocations = (state: RootState) => state.deliveryLocationReducer;

export const {
  init: saveLocationRequestInit,
  start: saveLocationRequest,
  success: saveLocationRequestSuccess,
  failure: saveLocationRequestFailure,
} = createRequestActions<{ areaCode: string }, object>(SAVE_LOCATION_REQUEST);

export const saveLocationReducer = createRequestSlice<object>(SAVE_LOCATION_REQUEST);
