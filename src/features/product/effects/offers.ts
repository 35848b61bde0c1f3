import { EMI_PLAN_REQUEST, PROMOTION_OFFER } from '@/config/actionTypes';
import { createRequestWorker, watch, watchAcrossSessions } from '@/services/workers';
import { emiApi, promotionOfferApi } from '../api/offers';

export const watchEmiRequest = watchAcrossSessions(
  EMI_PLAN_REQUEST.START,
  'latest',
  createRequestWorker(EMI_PLAN_REQUEST, emiApi),
);

/** Shared with the web shop; nothing on the phone asks for it. */
export const watchPromotionOffer = watch(
  PROMOTION_OFFER.START,
  'every',
  createRequestWorker(PROMOTION_OFFER, promotionOfferApi),
);
