import { put } from 'typed-redux-saga';
import { RECENTLY_VIEWED_REQUEST } from '@/config/actionTypes';
import { getErrorType, toApiFailure } from '@/services/http';
import { requestAnonymously } from '@/services/session/shopper';
import { watch } from '@/services/workers';
import { recentlyViewedApi } from '../api/recentlyViewed';
import {
  type RecentlyViewedRequest,
  recentlyViewedFailure,
  recentlyViewedSuccess,
} from '../state/recommendations';

/** Shared with the web shop; on the phone the search service knows what was viewed. */
export const watchRecentlyViewed = watch<RecentlyViewedRequest>(
  RECENTLY_VIEWED_REQUEST.START,
  'every',
  function* handleRecentlyViewed({ payload: req }) {
    try {
      const hasReason = (error: unknown) => getErrorType(toApiFailure(error)) !== '';
      const asGuest = { ...req, userGrouphash: '' };
      const res = yield* requestAnonymously(recentlyViewedApi, req, hasReason, asGuest);
      yield* put(recentlyViewedSuccess({ req, res }));
    } catch (error) {
      yield* put(recentlyViewedFailure(toApiFailure(error)));
    }
  },
);
