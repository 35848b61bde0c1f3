/**
 * State of the category screen: one page with the names of the tabs, and the page of the selected tab. Both are kept
 * when the app restarts.
 */

import { GET_CATEGORY_PAGE_REQUEST, GET_CMS_CATEGORY_PAGE_REQUEST } from '@/config/actionTypes';
import type { CmsButton, CmsPage } from '@/features/content/state/cmsPage';
import { createRequestActions, createRequestSlice } from '@/services/slices/requestSlice';
import type { RootState } from '@/shell/store/reducers';

export const {
  init: categoryTabsInit,
  start: categoryTabsRequest,
  success: categoryTabsSuccess,
  failure: categoryTabsFailure,
} = createRequestActions<object, CmsPage>(GET_CMS_CATEGORY_PAGE_REQUEST);
export const getCmsCategoryPageReducer = createRequestSlice<CmsPage>(GET_CMS_CATEGORY_PAGE_REQUEST, {
  keepDataOn: ['INIT', 'REJECTED'],
});
export const getCategoryTabsResponse = (state: RootState) => state.getCmsCategoryPageReducer;
export const categoryTabs = {
  init: categoryTabsInit,
  start: categoryTabsRequest,
  read: getCategoryTabsResponse,
};

const NO_TABS: CmsButton[] = [];
/** Returns the tabs. The backend sends them as the buttons of a banner. */
export const getCategoryTabs = (state: RootState) =>
  getCategoryTabsResponse(state).data.slots?.[0]?.components?.[0]?.trendingBanners?.[0]?.buttons ?? NO_TABS;

export const {
  init: categoryPageInit,
  start: categoryPageRequest,
  success: categoryPageSuccess,
  failure: categoryPageFailure,
} = createRequestActions<{ selectedDeptUrl: string }, CmsPage>(GET_CATEGORY_PAGE_REQUEST);
export const getCategoryPageReducer = createRequestSlice<CmsPage>(GET_CATEGORY_PAGE_REQUEST, {
  keepDataOn: ['INIT', 'REJECTED'],
});
export const getCategoryPageResponse = (state: RootState) => state.getCategoryPageReducer;
export const categoryPage = {
  init: categoryPageInit,
  start: categoryPageRequest,
  read: getCategoryPageResponse,
};

/** Names under which the web shop uses this code. */
export {
  categoryPageFailure as getCategoryPageFailure,
  categoryPageInit as getCategoryPageInit,
  categoryPageRequest as getCategoryPageRequest,
  categoryPageSuccess as getCategoryPageSuccess,
  categoryTabsFailure as getCmsCategoryPageFailure,
  categoryTabsInit as getCmsCategoryPageInit,
  categoryTabsRequest as getCmsCategoryPageRequest,
  categoryTabsSuccess as getCmsCategoryPageSuccess,
  getCategoryTabsResponse as getCmsCategoryPageResponse,
};
