/** The city and the geo segment that the services found for the shopper's delivery location. */
import { ANSWERED, requestActions, requestSlice } from '@/app/requestState';
import type { RootState } from '@/app/store/reducers';
import { PERSONALISATION_GET_GEOSEGMENT_REQUEST } from '@/config/actionTypes';

/** One of pincode and position; without either, the shopper's default address counts. */
export interface GeoSegmentRequest {
  pincode?: string;
  addressId?: string;
  typeLatLong?: boolean;
  locationData?: { latitude: number; longitude: number };
  /** The route's name, which decides what is fetched again for the new location. */
  page?: string;
  pid?: string;
  kvnemail?: string;
  fromPdp?: boolean;
  fromCartPincodeSection?: boolean;
  fromLogin?: boolean;
  fromPersonalisationSaga?: boolean;
}

export interface GeoSegmentResponse {
  pincode?: string;
  city?: string;
  geosegment?: string;
  /** "pincode.conversion.exception" when nothing is delivered there. */
  message?: string;
}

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
        ...ANSWERED,
        errorForUi,
      }),
      [PERSONALISATION_GET_GEOSEGMENT_REQUEST.ERRORFORUIRESET]: (state) => ({
        ...state,
        ...ANSWERED,
        errorForUi: {},
      }),
    },
  },
);

export const getGeoSegmentApiResponseData = (state: RootState) => state.personalisation.geoSegmentData.data;
export const getGeoSegmentApiErrorResponseDataForUi = (state: RootState) =>
  state.personalisation.geoSegmentData.errorForUi;
