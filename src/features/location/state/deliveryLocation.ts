/** City and geo segment of the delivery location. A geo segment is a part of the country with its own content. */
import {
  PERSONALISATION_GET_GEOSEGMENT_REQUEST,
  PERSONALISATION_HIDE_PROCESSING_LOADER,
  PERSONALISATION_SHOW_PROCESSING_LOADER,
} from '@/config/actionTypes';
import { createSliceWithActions } from '@/services/slices/plainSlice';
import { createRequestActions, createRequestSlice, RESPONSE_RECEIVED } from '@/services/slices/requestSlice';
import type { RootState } from '@/shell/store/reducers';

/** The new delivery location. If it's empty, the shopper's default address is used. */
export interface ChangeLocationRequest {
  pincode?: string;
  /** Saved address that the pincode belongs to. */
  addressId?: string;
  /** Whether to use the position of the device instead of a pincode. */
  usesDevicePosition?: boolean;
  /** Name of the route where the location was chosen. That page is refreshed for the new location. */
  page?: string;
  pid?: string;
  /** Whether the location was entered in the product page's own form, which then shows the result. */
  fromPdp?: boolean;
}

export interface GeoSegmentResponse {
  pincode?: string;
  city?: string;
  geosegment?: string;
  /** "pincode.conversion.exception" if the shop doesn't deliver there. */
  message?: string;
}

export const isLocationServed = ({ message, city, pincode }: GeoSegmentResponse) =>
  message !== 'pincode.conversion.exception' && !!city && !!pincode;

interface ErrorForUi {
  errorMessage?: string;
}

export const {
  init: changeLocationInit,
  start: changeLocation,
  success: changeLocationSuccess,
  failure: changeLocationFailure,
} = createRequestActions<ChangeLocationRequest, GeoSegmentResponse>(PERSONALISATION_GET_GEOSEGMENT_REQUEST);
export const resetDeliveryLocation = () => ({
  type: PERSONALISATION_GET_GEOSEGMENT_REQUEST.RESET,
});
/** Ends the request with an error message for the shopper. */
export const setLocationError = (payload: ErrorForUi) => ({
  type: PERSONALISATION_GET_GEOSEGMENT_REQUEST.ERRORFORUI,
  payload,
});
export const clearLocationError = () => ({
  type: PERSONALISATION_GET_GEOSEGMENT_REQUEST.ERRORFORUIRESET,
});

/** Slice of the delivery location. It keeps the last location until another one is found. */
export const geoSegmentReducer = createRequestSlice<GeoSegmentResponse, { errorForUi: ErrorForUi }>(
  PERSONALISATION_GET_GEOSEGMENT_REQUEST,
  {
    keepDataOn: ['INIT', 'REJECTED'],
    extraFields: { errorForUi: {} },
    stateReducers: {
      [PERSONALISATION_GET_GEOSEGMENT_REQUEST.ERRORFORUI]: (state, errorForUi: ErrorForUi) => ({
        ...state,
        ...RESPONSE_RECEIVED,
        errorForUi,
      }),
      [PERSONALISATION_GET_GEOSEGMENT_REQUEST.ERRORFORUIRESET]: (state) => ({
        ...state,
        ...RESPONSE_RECEIVED,
        errorForUi: {},
      }),
    },
  },
);

/** Whether the delivery location is being looked up. */
const processing = createSliceWithActions(false as boolean, {
  showLocationProcessing: [PERSONALISATION_SHOW_PROCESSING_LOADER, () => true],
  hideLocationProcessing: [PERSONALISATION_HIDE_PROCESSING_LOADER, () => false],
});
export const processingReducer = processing.reducer;
export const { showLocationProcessing, hideLocationProcessing } = processing.actions;
export const isLocationProcessing = (state: RootState) => state.personalisation.processing;

export const getDeliveryLocation = (state: RootState) => state.personalisation.geoSegmentData.data;
export const isLocationLoading = (state: RootState) => state.personalisation.geoSegmentData.fetching;
export const getLocationError = (state: RootState) => state.personalisation.geoSegmentData.errorForUi;

/** Names under which the web shop uses this code. */
export {
  type ChangeLocationRequest as GeoSegmentRequest,
  changeLocation as personalisationGetGeoSegment,
  changeLocationFailure as personalisationGetGeoSegmentFailure,
  changeLocationInit as personalisationGetGeoSegmentInit,
  changeLocationSuccess as personalisationGetGeoSegmentSuccess,
  clearLocationError as personalisationGetGeoSegmentUiErrorReset,
  getDeliveryLocation as getGeoSegmentApiResponseData,
  getLocationError as getGeoSegmentApiErrorResponseDataForUi,
  hideLocationProcessing as hidePersonalisationProcessing,
  isLocationProcessing as getPersonalisationProcessingStatus,
  resetDeliveryLocation as resetPersonalisationGetGeoSegmentState,
  setLocationError as personalisationGetGeoSegmentErrorForUi,
  showLocationProcessing as showPersonalisationProcessing,
};
