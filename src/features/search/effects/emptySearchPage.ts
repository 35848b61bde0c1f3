import { EMPTY_SEARCH_PAGE_REQUEST } from '@/config/actionTypes';
import { createRequestWorker, watchAcrossSessions } from '@/services/workers';
import { fetchEmptySearchPage } from '../api/emptySearchPage';

export const watchEmptySearchPage = watchAcrossSessions(
  EMPTY_SEARCH_PAGE_REQUEST.START,
  'every',
  createRequestWorker(EMPTY_SEARCH_PAGE_REQUEST, fetchEmptySearchPage),
);
