/**
 * State of the shop in the shop that was loaded last. Screens and headers of other shops must not show it, so they
 * compare its ID with their own.
 */

import { SIS_PAGE_REQUEST } from '@/config/actionTypes';
import type { CmsMedia, CmsPage } from '@/features/content/state/cmsPage';
import { createRequestActions, createRequestSlice } from '@/services/slices/requestSlice';
import type { RootState } from '@/shell/store/reducers';

/** The app adds the shop's ID to the response. */
export type SisPage = CmsPage & { sisid?: string };

export const {
  init: sisPageInit,
  start: getSisPage,
  success: sisPageSuccess,
  failure: sisPageFailure,
} = createRequestActions<{ sisid: string }, SisPage>(SIS_PAGE_REQUEST);

export const sisPageReducer = createRequestSlice<SisPage>(SIS_PAGE_REQUEST, {
  keepDataOn: ['INIT', 'REJECTED'],
});

const NO_LOGO: CmsMedia[] = [];
export const getSisPageResponse = (state: RootState) => state.sisPageReducer;
export const sisPage = { init: sisPageInit, start: getSisPage, read: getSisPageResponse };
export const getSisFetching = (state: RootState) => state.sisPageReducer.fetching;
/** Returns an empty list if another shop was loaded last. */
export const getSisLogo = (state: RootState, shop: string) => {
  const { sisid, logo } = state.sisPageReducer.data;
  return (sisid === shop && logo) || NO_LOGO;
};
