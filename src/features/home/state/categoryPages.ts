/** The category screen: the page that names its tabs, and the page of the chosen tab. Both survive a restart. */

import { GET_CATEGORY_PAGE_REQUEST, GET_CMS_CATEGORY_PAGE_REQUEST } from '@/config/actionTypes';
import type { CmsButton, CmsPage } from '@/features/content/state/cmsPage';
import { requestActions, requestSlice } from '@/services/slices/requestSlice';
import type { RootState } from '@/shell/store/reducers';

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

const NO_TABS: CmsButton[] = [];
export const getCategoryTabs = (state: RootState) =>
  getCmsCategoryPageResponse(state).data.slots?.[0]?.components?.[0]?.trendingBanners?.[0]?.buttons ??
  NO_TABS;

/** `selectedDeptUrl` says which tab it belongs to; added by the app. */
export type CategoryPage = CmsPage & { selectedDeptUrl?: string };

export const {
  init: getCategoryPageInit,
  start: getCategoryPageRequest,
  success: getCategoryPageSuccess,
  failure: getCategoryPageFailure,
} = requestActions<{ selectedDeptUrl: string }, CategoryPage>(GET_CATEGORY_PAGE_REQUEST);
export const getCategoryPageReducer = requestSlice<CategoryPage>(GET_CATEGORY_PAGE_REQUEST, {
  keepDataOn: ['INIT', 'REJECTED'],
});
export const getCategoryPageResponse = (state: RootState) => state.getCategoryPageReducer;
