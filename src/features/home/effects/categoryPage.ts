import { GET_CATEGORY_PAGE_REQUEST, GET_CMS_CATEGORY_PAGE_REQUEST } from '@/config/actionTypes';
import { createRequestWorker, watchAcrossSessions } from '@/services/workers';
import { getCategoryPageApi, getCmsCategoryPageApi } from '../api/categoryPage';

export const watchGetCmsCategoryPage = watchAcrossSessions(
  GET_CMS_CATEGORY_PAGE_REQUEST.START,
  'every',
  createRequestWorker(GET_CMS_CATEGORY_PAGE_REQUEST, getCmsCategoryPageApi),
);

/** Loads the page of the selected tab. If the shopper selects another tab meanwhile, the older request is cancelled. */
export const watchGetCategoryPage = watchAcrossSessions(
  GET_CATEGORY_PAGE_REQUEST.START,
  'latest',
  createRequestWorker(GET_CATEGORY_PAGE_REQUEST, getCategoryPageApi),
);
