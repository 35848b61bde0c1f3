/** The backend's summary of a signed-in shopper. `isLoyal` is true for members of the shop's paid programme. */

import { LANDING_PAGE_REQUEST } from '@/config/actionTypes';
import { createRequestActions, createRequestSlice } from '@/services/slices/requestSlice';
import type { RootState } from '@/shell/store/reducers';

export interface ShopperSummaryRequest {
  concept: string;
  country: string;
  lang: string;
  userId: string;
}

export interface ShopperSummary {
  isLoyal?: boolean;
  firstName?: string;
  lastName?: string;
  email?: string;
  signInMobile?: string;
  gender?: string;
  dateOfBirthDay?: string;
  dateOfBirthMonth?: string;
  loyalty?: { pointsAvailable?: number; cardNumber?: string; memberLinkingStatus?: string };
}

export const {
  init: shopperSummaryInit,
  start: loadShopperSummary,
  success: shopperSummarySuccess,
  failure: shopperSummaryFailure,
} = createRequestActions<ShopperSummaryRequest, ShopperSummary>(LANDING_PAGE_REQUEST);
export const resetShopperSummary = () => ({ type: LANDING_PAGE_REQUEST.RESET });

/**
 * Keeps the old summary until a new one has been loaded. Otherwise, the app would treat a member as a non-member during
 * the request and after an error.
 */
export const landingPageReducer = createRequestSlice<ShopperSummary>(LANDING_PAGE_REQUEST, {
  keepDataOn: ['INIT', 'REJECTED'],
});

export const getShopperSummary = (state: RootState) => state.landingPageReducer.data;
export const isShopperSummaryFetched = (state: RootState) => state.landingPageReducer.fetched;

/** Names under which the web shop uses this code. */
export {
  getShopperSummary as getLandingPageData,
  isShopperSummaryFetched as getLandingPageDataFetched,
  loadShopperSummary as landingPageRequest,
  resetShopperSummary as landingPageReset,
  type ShopperSummary as LandingPageData,
  shopperSummaryFailure as landingPageFailure,
  shopperSummaryInit as landingPageInit,
  shopperSummarySuccess as landingPageSuccess,
};
