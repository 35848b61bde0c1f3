/** The backend's summary of a signed-in shopper. `isLoyal` is true for members of the shop's paid programme. */

import { LANDING_PAGE_REQUEST } from '@/config/actionTypes';
import { createRequestActions, createRequestSlice } from '@/services/slices/requestSlice';
import type { RootState } from '@/shell/store/reducers';

export interface LandingPageRequest {
  concept: string;
  country: string;
  lang: string;
  userId: string;
}

export interface LandingPageData {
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
  init: landingPageInit,
  start: landingPageRequest,
  success: landingPageSuccess,
  failure: landingPageFailure,
} = createRequestActions<LandingPageRequest, LandingPageData>(LANDING_PAGE_REQUEST);
export const landingPageReset = () => ({ type: LANDING_PAGE_REQUEST.RESET });

/**
 * Keeps the old summary until a new one has been loaded. Otherwise, the app would treat a member as a non-member during
 * the request and after an error.
 */
export const landingPageReducer = createRequestSlice<LandingPageData>(LANDING_PAGE_REQUEST, {
  keepDataOn: ['INIT', 'REJECTED'],
});

export const getLandingPageData = (state: RootState) => state.landingPageReducer.data;
export const getLandingPageDataFetched = (state: RootState) => state.landingPageReducer.fetched;
