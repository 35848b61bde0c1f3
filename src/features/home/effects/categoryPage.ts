import { GET_CATEGORY_PAGE_REQUEST, GET_CMS_CATEGORY_PAGE_REQUEST } from '@/config/actionTypes';
import { requestWorker, watchForAnyone } from '@/services/workers';
import { getCategoryPageApi, getCmsCategoryPageApi } from '../api/categoryPage';

export const watchGetCmsCategoryPage = watchForAnyone(
  GET_CMS_CATEGORY_PAGE_REQUEST.START,
  'every',
  requestWorker(GET_CMS_CATEGORY_PAGE_REQUEST, getCmsCategoryPageApi),
);

/** The page of a tab that the shopper has left again is no longer wanted. */
export const watchGetCategoryPage = watchForAnyone(
  GET_CATEGORY_PAGE_REQUEST.START,
  'latest',
  requestWorker(GET_CATEGORY_PAGE_REQUEST, getCategoryPageApi),
);
