import { LANDING_PAGE_REQUEST } from '@/config/actionTypes';
import { createRequestWorker, watch } from '@/services/workers';
import { shopperSummaryApi } from '../api/shopperSummary';

export const watchLoadShopperSummary = watch(
  LANDING_PAGE_REQUEST.START,
  'every',
  createRequestWorker(LANDING_PAGE_REQUEST, shopperSummaryApi),
);

/** Names under which the web shop uses this code. */
export { watchLoadShopperSummary as watchLandingPage };
