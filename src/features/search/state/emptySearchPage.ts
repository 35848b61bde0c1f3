/** CMS page for searches without results. */
import { EMPTY_SEARCH_PAGE_REQUEST } from '@/config/actionTypes';
import type { CmsPage } from '@/features/content/state/cmsPage';
import { createRequestActions, createRequestSlice } from '@/services/slices/requestSlice';

export const {
  init: emptySearchPageInit,
  start: getEmptySearchPage,
  success: emptySearchPageSuccess,
  failure: emptySearchPageFailure,
} = createRequestActions<void, CmsPage>(EMPTY_SEARCH_PAGE_REQUEST);

export const emptySearchPageReducer = createRequestSlice<CmsPage>(EMPTY_SEARCH_PAGE_REQUEST);
