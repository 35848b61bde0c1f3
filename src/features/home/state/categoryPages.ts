/**
 * State of the category screen: one page with the names of the tabs, and the page of the selected tab. Both are kept
 * when the app restarts.
 */

import { GET_CATEGORY_PAGE_REQUEST, GET_CMS_CATEGORY_PAGE_REQUEST } from '@/config/actionTypes';
import type { CmsButton, CmsPage } from '@/features/content/state/cmsPage';
import { createRequestActions, createRequestSlice } from '@/services/slices/requestSlice';
import type { RootState } from '@/shell/store/reducers';

export const {
  init: getCmsCategoryPageInit,
  start: getCmsCategoryPageRequest,
  success: getCmsCategoryPageSuccess,
  failure: getCmsCategoryPageFailure,
} = createRequestActions<object, CmsPage>(GET_CMS_CATEGORY_PAGE_REQUEST);
export const getCmsCategoryPageReducer = createRequestSlice<CmsPage>(GET_CMS_CATEGORY_PAGE_REQUEST, {
  keepDataOn: ['INIT', 'REJECTED'],
});
export const getCmsCategoryPageResponse = (state: RootState) => state.getCmsCategoryPageReducer;
export const categoryTabs = {
  init: getCmsCategoryPageInit,
  start: getCmsCategoryPageRequest,
  read: getCmsCategoryPageResponse,
};

const NO_TABS: CmsButton[] = [];
/** Returns the tabs. The backend sends them as the buttons of a banner. */
export const getCategoryTabs = (state: RootState) =>
  getCmsCategoryPageResponse(state).data.slots?.[0]?.components?.[0]?.trendingBanners?.[0]?.buttons ??
  NO_TABS;

export const {
  init: getCategoryPageInit,
  start: getCategoryPageRequest,
  success: getCategoryPageSuccess,
  failure: getCategoryPageFailure,
} = createRequestActions<{ selectedDeptUrl: string }, CmsPage>(GET_CATEGORY_PAGE_REQUEST);
export const getCategoryPageReducer = createRequestSlice<CmsPage>(GET_CATEGORY_PAGE_REQUEST, {
  keepDataOn: ['INIT', 'REJECTED'],
});
export const getCategoryPageResponse = (state: RootState) => state.getCategoryPageReducer;
export const categoryPage = {
  init: getCategoryPageInit,
  start: getCategoryPageRequest,
  read: getCategoryPageResponse,
};
