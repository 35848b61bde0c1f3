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

/**
 * Loads the backend's list of recently viewed products. Only the web shop, which shares this code, needs this list. The
 * app shows the search service's list instead.
 */
export const watchRecentlyViewed = watch<RecentlyViewedRequest>(
  RECENTLY_VIEWED_REQUEST.START,
  'every',
  function* handleRecentlyViewed({ payload: req }) {
    try {
      const hasErrorType = (error: unknown) => getErrorType(toApiFailure(error)) !== '';
      // If the backend rejects the shopper, the request is repeated for this device, as for a guest.
      const guestRequest = { ...req, userGrouphash: '' };
      const res = yield* requestAnonymously(recentlyViewedApi, req, hasErrorType, guestRequest);
      yield* put(recentlyViewedSuccess({ req, res }));
    } catch (error) {
      yield* put(recentlyViewedFailure(toApiFailure(error)));
    }
  },
);
