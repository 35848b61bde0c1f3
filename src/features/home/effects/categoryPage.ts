import { GET_CATEGORY_PAGE_REQUEST, GET_CMS_CATEGORY_PAGE_REQUEST } from '@/config/actionTypes';
import { createRequestWorker, watchAcrossSessions } from '@/services/workers';
import { fetchCategoryPage, fetchCategoryTabs } from '../api/categoryPage';

export const watchCategoryTabs = watchAcrossSessions(
  GET_CMS_CATEGORY_PAGE_REQUEST.START,
  'every',
  createRequestWorker(GET_CMS_CATEGORY_PAGE_REQUEST, fetchCategoryTabs),
);

/** Loads the page of the selected tab. If the shopper selects another tab meanwhile, the older request is cancelled. */
export const watchCategoryPage = watchAcrossSessions(
  GET_CATEGORY_PAGE_REQUEST.START,
  'latest',
  createRequestWorker(GET_CATEGORY_PAGE_REQUEST, fetchCategoryPage),
);

/** Names under which the web shop uses this code. */
export { watchCategoryPage as watchGetCategoryPage, watchCategoryTabs as watchGetCmsCategoryPage };
