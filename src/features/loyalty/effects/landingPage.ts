import { LANDING_PAGE_REQUEST } from '@/config/actionTypes';
import { requestWorker, watch } from '@/services/workers';
import { landingPageApi } from '../api/landingPage';

export const watchLandingPage = watch(
  LANDING_PAGE_REQUEST.START,
  'every',
  requestWorker(LANDING_PAGE_REQUEST, landingPageApi),
);
