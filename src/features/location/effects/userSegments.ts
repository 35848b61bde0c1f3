import { requestWorker, watch } from '@/app/workers';
import { PERSONALISATION_GET_GEOUSERSEGMENT_REQUEST } from '@/config/actionTypes';
import { personalisationGetGeoUserSegmentApi } from '../api/userSegments';

export const watchUserSegmentSaga = watch(
  PERSONALISATION_GET_GEOUSERSEGMENT_REQUEST.START,
  'latest',
  requestWorker(PERSONALISATION_GET_GEOUSERSEGMENT_REQUEST, personalisationGetGeoUserSegmentApi),
);
