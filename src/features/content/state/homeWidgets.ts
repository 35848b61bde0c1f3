/** Data of the home page's widgets. It is loaded again at each visit. */

import {
  LIVE_ORDER_STATUS,
  ONE_CLICK_CHECKOUT_REQUEST,
  SEGMENTATION_BANNER_REQUEST,
} from '@/config/actionTypes';
import { createRequestActions, createRequestSlice, RESPONSE_RECEIVED } from '@/services/slices/requestSlice';
import type { RootState } from '@/shell/store/reducers';
import type { CmsComponent, CmsMedia } from './cmsPage';

interface WidgetProduct {
  name?: string;
  images?: CmsMedia[];
}

export interface BasketSummary {
  totalUnitCount?: number;
  product?: WidgetProduct;
  totalPrice?: { value?: number | string };
  /** Number of days. */
  deliveryEstimate?: number | string;
}

export const {
  init: basketSummaryInit,
  start: basketSummaryRequest,
  success: basketSummarySuccess,
  failure: basketSummaryFailure,
} = createRequestActions<{ user: string }, BasketSummary>(ONE_CLICK_CHECKOUT_REQUEST);
export const resetBasketSummary = () => ({ type: ONE_CLICK_CHECKOUT_REQUEST.RESET });
export const oneClickCheckoutReducer = createRequestSlice<BasketSummary>(ONE_CLICK_CHECKOUT_REQUEST, {
  keepDataOn: ['INIT'],
});
export const getBasketSummaryResponse = (state: RootState) => state.oneClickCheckoutReducer;
export const basketSummary = {
  init: basketSummaryInit,
  start: basketSummaryRequest,
  read: getBasketSummaryResponse,
};

export interface ActiveOrder {
  product?: WidgetProduct;
  /** Message that is shown instead of the delivery estimate. */
  updatedDeliveryMsg?: string;
  deliveryEstimate?: string;
  orderPlacedDate?: string;
  /** Set when the order has been shipped. */
  orderShippedDate?: string;
  trackURL?: string;
}

export const {
  init: liveOrderStatusInit,
  start: liveOrderStatusRequest,
  success: liveOrderStatusSuccess,
  failure: liveOrderStatusFailure,
} = createRequestActions<{ uid?: string }, ActiveOrder>(LIVE_ORDER_STATUS);
export const resetLiveOrderStatus = () => ({ type: LIVE_ORDER_STATUS.RESET });
export const liveOrderStatusReducer = createRequestSlice<ActiveOrder>(LIVE_ORDER_STATUS, {
  keepDataOn: ['INIT'],
});
export const getLiveOrderStatusResponse = (state: RootState) => state.liveOrderStatusReducer;
export const liveOrder = {
  init: liveOrderStatusInit,
  start: liveOrderStatusRequest,
  read: getLiveOrderStatusResponse,
};

export interface SegmentationBanner {
  /** The first entry contains two banners: one for the home page, and the background image of the coupons. */
  trendingBannerList?: CmsComponent[];
}

export const {
  init: segmentationBannerInit,
  start: segmentationBannerRequest,
  success: segmentationBannerSuccess,
  failure: segmentationBannerFailure,
} = createRequestActions<{ user: string }, SegmentationBanner>(SEGMENTATION_BANNER_REQUEST);
export const resetSegmentationBanner = () => ({ type: SEGMENTATION_BANNER_REQUEST.RESET });
export const segmentationBannerReducer = createRequestSlice<SegmentationBanner>(SEGMENTATION_BANNER_REQUEST, {
  keepDataOn: ['INIT'],
  stateReducers: { [SEGMENTATION_BANNER_REQUEST.RESET]: (state) => ({ ...state, ...RESPONSE_RECEIVED }) },
});
export const getSegmentationBannerResponse = (state: RootState) => state.segmentationBannerReducer;
export const segmentationBanner = {
  init: segmentationBannerInit,
  start: segmentationBannerRequest,
  read: getSegmentationBannerResponse,
};

/** Names under which the web shop uses this code. */
export {
  basketSummaryFailure as getOneClickCheckoutFailure,
  basketSummaryInit as oneClickCheckoutInit,
  basketSummaryRequest as getOneClickCheckoutData,
  basketSummarySuccess as getOneClickCheckoutSuccess,
  getBasketSummaryResponse as getOneClickCheckoutResponse,
  getLiveOrderStatusResponse as getliveOrderStatusResponse,
  liveOrderStatusFailure as getLiveOrderStatusFailure,
  liveOrderStatusRequest as getLiveOrderStatusData,
  liveOrderStatusSuccess as getLiveOrderStatusSuccess,
  resetBasketSummary as resetOneClickCheckoutData,
  resetSegmentationBanner as resetSegmentationBannerData,
  segmentationBannerFailure as getSegmentationBannerFailure,
  segmentationBannerRequest as getSegmentationBannerData,
  segmentationBannerSuccess as getSegmentationBannerSuccess,
};
