import { EMI_PLAN_REQUEST, PROMOTION_OFFER } from '@/config/actionTypes';
import { requestWorker, watch, watchForAnyone } from '@/services/workers';
import { emiApi, promotionOfferApi } from '../api/offers';

export const watchEmiRequest = watchForAnyone(
  EMI_PLAN_REQUEST.START,
  'latest',
  requestWorker(EMI_PLAN_REQUEST, emiApi),
);

/** Shared with the web shop; nothing on the phone asks for it. */
export const watchPromotionOffer = watch(
  PROMOTION_OFFER.START,
  'every',
  requestWorker(PROMOTION_OFFER, promotionOfferApi),
);
