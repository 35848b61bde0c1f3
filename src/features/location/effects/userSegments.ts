import { PERSONALISATION_GET_GEOUSERSEGMENT_REQUEST } from '@/config/actionTypes';
import { createRequestWorker, watch } from '@/services/workers';
import { personalisationGetGeoUserSegmentApi } from '../api/userSegments';

export const watchUserSegmentSaga = watch(
  PERSONALISATION_GET_GEOUSERSEGMENT_REQUEST.START,
  'latest',
  createRequestWorker(PERSONALISATION_GET_GEOUSERSEGMENT_REQUEST, personalisationGetGeoUserSegmentApi),
);
