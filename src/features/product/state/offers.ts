/** What a product costs this shopper, with the offers within reach. */

import { EMI_PLAN_REQUEST, GET_PRICE_PROMOTION, PROMOTION_OFFER } from '@/config/actionTypes';
import { merge } from '@/services/slices/plainSlice';
import {
  RESPONSE_RECEIVED,
  requestActions,
  requestSlice,
  toDroppedType,
} from '@/services/slices/requestSlice';
import type { RootState } from '@/shell/store/reducers';

export interface PotentialDiscount {
  title?: string;
  discountCode?: string;
  description?: string;
  message?: string;
  code?: string;
  isBestPrice?: boolean;
  bestPrice?: number;
  bestPriceMessage?: string;
}

export interface PotentialPromotion {
  promotionType?: string;
  code?: string;
  title?: string;
  description?: string;
  percentageDiscount?: number;
  discountedPrice?: number;
  startDate?: string;
  endDate?: string;
  browseUrl?: string;
  isBestPrice?: boolean;
  bestPrice?: number;
  bestPriceMessage?: string;
  /** The steps of an offer that the shopper can still reach. */
  potentialDiscount?: PotentialDiscount[];
}

export interface PricePromotionData {
  price?: { value?: number; currencyIso?: string };
  /** Before any discount. */
  basePrice?: { value?: number };
  baseProduct?: string;
  bestPrice?: boolean;
  isMembershipDiscount?: boolean;
  loyaltyPoints?: number;
  emiData?: {
    emiServiceEnable?: boolean;
    eligible?: boolean;
    emiThreshold?: number;
    priceData?: { formattedValue?: string };
  };
  badges?: {
    visibility?: boolean;
    visible?: boolean;
    position?: string;
    badges?: { title?: string };
  }[];
  potentialPromotions?: PotentialPromotion[];
  /** What the request called the product. */
  objectID?: string;
}

/** For whom and which product the offers were shown last. */
interface PreviousOffers {
  previousPid: string;
  previousCustomerPk: string;
}

export interface PriceRequest {
  /** Of a product, a colour or a size. */
  code: string;
  objectID?: string;
}

export const {
  init: pricePromotionInit,
  start: pricePromotionRequest,
  success: pricePromotionSuccess,
  failure: pricePromotionFailure,
} = requestActions<PriceRequest, PricePromotionData>(GET_PRICE_PROMOTION);
export const setPreviousPidAndUserForPricePromotionOfferData = (payload: PreviousOffers) => ({
  type: GET_PRICE_PROMOTION.SET_PREVIOUS_PID_AND_USER,
  payload,
});
export const pricePromotionReducer = requestSlice<PricePromotionData, Partial<PreviousOffers>>(
  GET_PRICE_PROMOTION,
  {
    cases: {
      [GET_PRICE_PROMOTION.SET_PREVIOUS_PID_AND_USER]: merge,
      // Also when the price before was on show meanwhile: it is the former shopper's.
      [toDroppedType(GET_PRICE_PROMOTION.START)]: (state) => ({
        ...state,
        fetching: false,
        fetched: false,
        error: null,
      }),
    },
  },
);
export const getPricePromotion = (state: RootState) => state.pricePromotionReducer;

/** The banks that let a shopper pay in instalments. */
export interface EmiPlanResponse {
  emiPartnerBankList?: {
    name?: string;
    emiPlanList?: {
      /** `tenure` in months, `rate` in percent a year. */
      emiPlans?: { tenure?: number | string; rate?: number | string }[];
    };
  }[];
}

export const {
  init: emiPlanInit,
  start: getEmiPlan,
  success: emiPlanSuccess,
  failure: emiPlanFailure,
} = requestActions<object, EmiPlanResponse>(EMI_PLAN_REQUEST);
export const emiPlanReducer = requestSlice<EmiPlanResponse>(EMI_PLAN_REQUEST);
export const getEmiPlanReducer = (state: RootState) => state.emiPlanReducer;
export const emiPlans = { init: emiPlanInit, start: getEmiPlan, read: getEmiPlanReducer };

/** The product with its promotions as the services list them. The page shows those of the price record instead. */
export const {
  init: promotionOfferInit,
  start: getPromotionOfferData,
  success: getPromotionOfferSuccess,
  failure: getPromotionOfferFailure,
} = requestActions<{ pid: string }, object>(PROMOTION_OFFER);
export const resetPromotionOfferData = () => ({ type: PROMOTION_OFFER.RESET });
export const setPreviousPidAndUserForPromotionOfferData = (payload: PreviousOffers) => ({
  type: PROMOTION_OFFER.SET_PREVIOUS_PID_AND_USER,
  payload,
});
export const promotionOfferReducer = requestSlice<object, PreviousOffers>(PROMOTION_OFFER, {
  keepDataOn: ['INIT'],
  extra: { previousPid: '', previousCustomerPk: '' },
  cases: {
    [PROMOTION_OFFER.RESET]: (state) => ({ ...state, ...RESPONSE_RECEIVED }),
    [PROMOTION_OFFER.SET_PREVIOUS_PID_AND_USER]: merge,
  },
});
