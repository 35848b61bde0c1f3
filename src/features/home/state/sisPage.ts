/** A shop in the shop. The slice holds the one asked for last, until the next arrives. */
import { requestActions, requestSlice } from '@/app/requestState';
import type { RootState } from '@/app/store/reducers';
import { SIS_PAGE_REQUEST } from '@/config/actionTypes';
import type { CmsMedia, CmsPage } from './cmsPage';

export const {
  init: sisPageInit,
  start: getSisPage,
  success: sisPageSuccess,
  failure: sisPageFailure,
} = requestActions<{ sisid: string }, CmsPage>(SIS_PAGE_REQUEST);

export const sisPageReducer = requestSlice<CmsPage>(SIS_PAGE_REQUEST, { keepDataOn: ['INIT', 'REJECTED'] });

const NO_LOGO: CmsMedia[] = [];
export const getSisPageResponse = (state: RootState) => state.sisPageReducer;
export const getSisFetching = (state: RootState) => state.sisPageReducer.fetching;
export const getSisLogo = (state: RootState) => state.sisPageReducer.data.logo ?? NO_LOGO;
