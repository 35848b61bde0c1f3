import { EMI_PLAN_REQUEST, PROMOTION_OFFER } from '@/config/actionTypes';
import { createRequestWorker, watch, watchAcrossSessions } from '@/services/workers';
import { fetchEmiPlans, fetchProductPromotions } from '../api/offers';

export const watchEmiRequest = watchAcrossSessions(
  EMI_PLAN_REQUEST.START,
  'latest',
  createRequestWorker(EMI_PLAN_REQUEST, fetchEmiPlans),
);

/** Loads the promotions of a product. The app doesn't use them. The code is shared with the web shop. */
export const watchPromotionOffer = watch(
  PROMOTION_OFFER.START,
  'every',
  createRequestWorker(PROMOTION_OFFER, fetchProductPromotions),
);
