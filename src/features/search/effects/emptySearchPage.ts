import { EMPTY_SEARCH_PAGE_REQUEST } from '@/config/actionTypes';
import { requestWorker, watchForAnyone } from '@/services/workers';
import { emptySearchPageApi } from '../api/emptySearchPage';

export const watchEmptySearchPage = watchForAnyone(
  EMPTY_SEARCH_PAGE_REQUEST.START,
  'every',
  requestWorker(EMPTY_SEARCH_PAGE_REQUEST, emptySearchPageApi),
);
