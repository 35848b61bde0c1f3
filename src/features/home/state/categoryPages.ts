/** The category screen: the page that names its tabs, and the page of the chosen tab. Both survive a restart. */
import { requestActions, requestSlice } from '@/app/requestState';
import type { RootState } from '@/app/store/reducers';
import { GET_CATEGORY_PAGE_REQUEST, GET_CMS_CATEGORY_PAGE_REQUEST } from '@/config/actionTypes';
import type { CmsPage } from './cmsPage';

export const {
  init: getCmsCategoryPageInit,
  start: getCmsCategoryPageRequest,
  success: getCmsCategoryPageSuccess,
  failure: getCmsCategoryPageFailure,
} = requestActions<void, CmsPage>(GET_CMS_CATEGORY_PAGE_REQUEST);
export const getCmsCategoryPageReducer = requestSlice<CmsPage>(GET_CMS_CATEGORY_PAGE_REQUEST, {
  keepDataOn: ['INIT', 'REJECTED'],
});
export const getCmsCategoryPageResponse = (state: RootState) => state.getCmsCategoryPageReducer;

export const {
  init: getCategoryPageInit,
  start: getCategoryPageRequest,
  success: getCategoryPageSuccess,
  failure: getCategoryPageFailure,
} = requestActions<{ selectedDeptUrl: string }, CmsPage>(GET_CATEGORY_PAGE_REQUEST);
export const getCategoryPageReset = () => ({ type: GET_CATEGORY_PAGE_REQUEST.RESET });
export const getCategoryPageReducer = requestSlice<CmsPage>(GET_CATEGORY_PAGE_REQUEST, {
  keepDataOn: ['INIT', 'REJECTED'],
});
export const getCategoryPageResponse = (state: RootState) => state.getCategoryPageReducer;
