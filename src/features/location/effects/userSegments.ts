import { PERSONALISATION_GET_GEOUSERSEGMENT_REQUEST } from '@/config/actionTypes';
import { createRequestWorker, watch } from '@/services/workers';
import { fetchUserSegmentsApi } from '../api/userSegments';

export const watchUserSegments = watch(
  PERSONALISATION_GET_GEOUSERSEGMENT_REQUEST.START,
  'latest',
  createRequestWorker(PERSONALISATION_GET_GEOUSERSEGMENT_REQUEST, fetchUserSegmentsApi),
);

/** Names under which the web shop uses this code. */
export { watchUserSegments as watchUserSegmentSaga };
