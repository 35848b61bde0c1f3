/** The services' summary of a signed-in shopper. `isLoyal` says that they hold the shop's paid membership. */

import { LANDING_PAGE_REQUEST } from '@/config/actionTypes';
import { requestActions, requestSlice } from '@/services/slices/requestSlice';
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
} = requestActions<LandingPageRequest, LandingPageData>(LANDING_PAGE_REQUEST);
export const landingPageReset = () => ({ type: LANDING_PAGE_REQUEST.RESET });

/** Readers keep the last known membership while a new answer is on its way, and after it fails. */
export const landingPageReducer = requestSlice<LandingPageData>(LANDING_PAGE_REQUEST, {
  keepDataOn: ['INIT', 'REJECTED'],
});

export const getLandingPageData = (state: RootState) => state.landingPageReducer.data;
export const getLandingPageDataFetched = (state: RootState) => state.landingPageReducer.fetched;
