/** The shopper's segments, by which prices, promotions and content are chosen. */

import { PERSONALISATION_GET_GEOUSERSEGMENT_REQUEST } from '@/config/actionTypes';
import { requestActions, requestSlice } from '@/services/slices/requestSlice';
import type { RootState } from '@/shell/store/reducers';

export interface UserSegmentResponse {
  segmentData?: string[];
  promotionPriority?: string;
}

export const {
  init: personalisationGetGeoUserSegmentInit,
  start: personalisationGetGeoUserSegment,
  success: personalisationGetGeoUserSegmentSuccess,
  failure: personalisationGetGeoUserSegmentFailure,
} = requestActions<object, UserSegmentResponse>(PERSONALISATION_GET_GEOUSERSEGMENT_REQUEST);
export const resetPersonalisationGetGeoUserSegmentState = () => ({
  type: PERSONALISATION_GET_GEOUSERSEGMENT_REQUEST.RESET,
});

/** Personalised requests go on with the last known segments while new ones are asked for. */
export const userSegmentsReducer = requestSlice<UserSegmentResponse>(
  PERSONALISATION_GET_GEOUSERSEGMENT_REQUEST,
  { keepDataOn: ['INIT', 'REJECTED'] },
);

const NO_SEGMENTS: string[] = [];
export const getGeoUserSegmentData = (state: RootState) =>
  state.personalisation.geoUserSegmentData.data.segmentData ?? NO_SEGMENTS;
