import { EMPTY_SEARCH_PAGE_REQUEST } from '@/config/actionTypes';
import { requestWorker, watch } from '@/services/workers';
import { emptySearchPageApi } from '../api/emptySearchPage';

export const watchEmptySearchPage = watch(
  EMPTY_SEARCH_PAGE_REQUEST.START,
  'every',
  requestWorker(EMPTY_SEARCH_PAGE_REQUEST, emptySearchPageApi),
);
