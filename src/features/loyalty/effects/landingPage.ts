import { requestWorker, watch } from '@/app/workers';
import { LANDING_PAGE_REQUEST } from '@/config/actionTypes';
import { landingPageApi } from '../api/landingPage';

export const watchLandingPage = watch(
  LANDING_PAGE_REQUEST.START,
  'every',
  requestWorker(LANDING_PAGE_REQUEST, landingPageApi),
);
