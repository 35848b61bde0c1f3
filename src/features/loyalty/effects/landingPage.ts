import { LANDING_PAGE_REQUEST } from '@/config/actionTypes';
import { createRequestWorker, watch } from '@/services/workers';
import { landingPageApi } from '../api/landingPage';

export const watchLandingPage = watch(
  LANDING_PAGE_REQUEST.START,
  'every',
  createRequestWorker(LANDING_PAGE_REQUEST, landingPageApi),
);
