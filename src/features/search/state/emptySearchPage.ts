/** CMS page for searches without results. */
import { EMPTY_SEARCH_PAGE_REQUEST } from '@/config/actionTypes';
import type { CmsPage } from '@/features/content/state/cmsPage';
import { requestActions, requestSlice } from '@/services/slices/requestSlice';

export const {
  init: emptySearchPageInit,
  start: getEmptySearchPage,
  success: emptySearchPageSuccess,
  failure: emptySearchPageFailure,
} = requestActions<void, CmsPage>(EMPTY_SEARCH_PAGE_REQUEST);

export const emptySearchPageReducer = requestSlice<CmsPage>(EMPTY_SEARCH_PAGE_REQUEST);
