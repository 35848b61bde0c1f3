/** The city and the geo segment that the services found for the shopper's delivery location. */

import {
  PERSONALISATION_GET_GEOSEGMENT_REQUEST,
  PERSONALISATION_HIDE_PROCESSING_LOADER,
  PERSONALISATION_SHOW_PROCESSING_LOADER,
} from '@/config/actionTypes';
import { actionSlice } from '@/services/slices/plainSlice';
import { RESPONSE_RECEIVED, requestActions, requestSlice } from '@/services/slices/requestSlice';
import type { RootState } from '@/shell/store/reducers';

/** Without a pincode, the shopper's default address counts. */
export interface GeoSegmentRequest {
  pincode?: string;
  /** The saved address that the pincode is of. */
  addressId?: string;
  /** Where the device is, instead of a pincode. */
  typeLatLong?: boolean;
  /** The route's name, which decides what is fetched again for the new location. */
  page?: string;
  pid?: string;
  /** The product page's own form asks, and waits for an answer of its own. */
  fromPdp?: boolean;
}

export interface GeoSegmentResponse {
  pincode?: string;
  city?: string;
  geosegment?: string;
  /** "pincode.conversion.exception" when nothing is delivered there. */
  message?: string;
}

export const isServed = ({ message, city, pincode }: GeoSegmentResponse) =>
  message !== 'pincode.conversion.exception' && !!city && !!pincode;

interface ErrorForUi {
  errorMessage?: string;
}

export const {
  init: personalisationGetGeoSegmentInit,
  start: personalisationGetGeoSegment,
  success: personalisationGetGeoSegmentSuccess,
  failure: personalisationGetGeoSegmentFailure,
} = requestActions<GeoSegmentRequest, GeoSegmentResponse>(PERSONALISATION_GET_GEOSEGMENT_REQUEST);
export const resetPersonalisationGetGeoSegmentState = () => ({
  type: PERSONALISATION_GET_GEOSEGMENT_REQUEST.RESET,
});
/** Ends the request with a text for the shopper in place of an answer. */
export const personalisationGetGeoSegmentErrorForUi = (payload: ErrorForUi) => ({
  type: PERSONALISATION_GET_GEOSEGMENT_REQUEST.ERRORFORUI,
  payload,
});
export const personalisationGetGeoSegmentUiErrorReset = () => ({
  type: PERSONALISATION_GET_GEOSEGMENT_REQUEST.ERRORFORUIRESET,
});

/** The last location stays on show until another one is found. */
export const geoSegmentReducer = requestSlice<GeoSegmentResponse, { errorForUi: ErrorForUi }>(
  PERSONALISATION_GET_GEOSEGMENT_REQUEST,
  {
    keepDataOn: ['INIT', 'REJECTED'],
    extra: { errorForUi: {} },
    cases: {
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

/** Whether the services are still looking for the shopper's place. */
const processing = actionSlice(false as boolean, {
  showPersonalisationProcessing: [PERSONALISATION_SHOW_PROCESSING_LOADER, () => true],
  hidePersonalisationProcessing: [PERSONALISATION_HIDE_PROCESSING_LOADER, () => false],
});
export const processingReducer = processing.reducer;
export const { showPersonalisationProcessing, hidePersonalisationProcessing } = processing.actions;
export const getPersonalisationProcessingStatus = (state: RootState) => state.personalisation.processing;

export const getGeoSegmentApiResponseData = (state: RootState) => state.personalisation.geoSegmentData.data;
export const getGeoSegmentFetching = (state: RootState) => state.personalisation.geoSegmentData.fetching;
export const getGeoSegmentApiErrorResponseDataForUi = (state: RootState) =>
  state.personalisation.geoSegmentData.errorForUi;
