/** The shopper's segments, which determine their prices, promotions and content. */
import { PERSONALISATION_GET_GEOUSERSEGMENT_REQUEST } from '@/config/actionTypes';
import { createRequestActions, createRequestSlice } from '@/services/slices/requestSlice';
import type { RootState } from '@/shell/store/reducers';

export interface UserSegmentResponse {
  segmentData?: string[];
  promotionPriority?: string;
}

export const {
  init: userSegmentsInit,
  start: userSegmentsRequest,
  success: userSegmentsSuccess,
  failure: userSegmentsFailure,
} = createRequestActions<object, UserSegmentResponse>(PERSONALISATION_GET_GEOUSERSEGMENT_REQUEST);
export const resetUserSegments = () => ({
  type: PERSONALISATION_GET_GEOUSERSEGMENT_REQUEST.RESET,
});

/** Slice of the segments. It keeps the old ones during a new request, because other requests need them. */
export const userSegmentsReducer = createRequestSlice<UserSegmentResponse>(
  PERSONALISATION_GET_GEOUSERSEGMENT_REQUEST,
  { keepDataOn: ['INIT', 'REJECTED'] },
);

const NO_SEGMENTS: string[] = [];
export const getUserSegments = (state: RootState) =>
  state.personalisation.geoUserSegmentData.data.segmentData ?? NO_SEGMENTS;

/** Names under which the web shop uses this code. */
export {
  getUserSegments as getGeoUserSegmentData,
  resetUserSegments as resetPersonalisationGetGeoUserSegmentState,
  userSegmentsFailure as personalisationGetGeoUserSegmentFailure,
  userSegmentsInit as personalisationGetGeoUserSegmentInit,
  userSegmentsRequest as personalisationGetGeoUserSegment,
  userSegmentsSuccess as personalisationGetGeoUserSegmentSuccess,
};
