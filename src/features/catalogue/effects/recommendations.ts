import { call, put } from 'typed-redux-saga';
import { UNBXD_RECOMMENDATIONS_REQUEST } from '@/config/actionTypes';
import { failureOf } from '@/services/http';
import { watch } from '@/services/workers';
import { unbxdRecommendationApi } from '../api/recommendations';
import {
  type RecommendationsRequest,
  unbxdRecommendationsCategorySuccess,
  unbxdRecommendationsFailure,
  unbxdRecommendationsHomeSuccess,
  unbxdRecommendationsRecentlyViewedSuccess,
  unbxdRecommendationsSuccess,
} from '../state/recommendations';

export const watchUnbxdRecommendations = watch<RecommendationsRequest>(
  UNBXD_RECOMMENDATIONS_REQUEST.START,
  'every',
  function* handleUnbxdRecommendations({ payload }) {
    const { pageType, catlevel1Name } = payload;
    try {
      const answer = yield* call(unbxdRecommendationApi, payload);
      if (pageType === 'UBER_HOME') yield* put(unbxdRecommendationsHomeSuccess(answer));
      else if (pageType === 'CATEGORY') {
        yield* put(unbxdRecommendationsCategorySuccess({ ...answer, catlevel1Name }));
      } else {
        // The search screen's rail has an answer of its own, and falls back to the product page's.
        if (pageType === 'HOME') yield* put(unbxdRecommendationsRecentlyViewedSuccess(answer));
        yield* put(unbxdRecommendationsSuccess(answer));
      }
    } catch (error) {
      yield* put(unbxdRecommendationsFailure(failureOf(error)));
    }
  },
);
