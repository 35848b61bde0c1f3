import { call, put, race, type SagaGenerator, take } from 'typed-redux-saga';
import { UNBXD_RECOMMENDATIONS_REQUEST } from '@/config/actionTypes';
import { toApiFailure } from '@/services/http';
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

/** Loads recommendations from the search service. Each type of page has its own field in the store for them. */
function* loadRecommendations(query: RecommendationsRequest): SagaGenerator<void> {
  const { pageType, catlevel1Name } = query;
  const isHomePage = pageType === 'UBER_HOME';
  const isSearchPage = pageType === 'HOME';
  try {
    const response = yield* call(unbxdRecommendationApi, query);
    if (isHomePage) {
      yield* put(unbxdRecommendationsHomeSuccess(response));
      return;
    }
    if (pageType === 'CATEGORY') {
      yield* put(unbxdRecommendationsCategorySuccess({ ...response, catlevel1Name }));
      return;
    }
    // The response for the search page is stored in two fields, because the product page reads both.
    if (isSearchPage) yield* put(unbxdRecommendationsRecentlyViewedSuccess(response));
    yield* put(unbxdRecommendationsSuccess(response));
  } catch (error) {
    yield* put(unbxdRecommendationsFailure(toApiFailure(error)));
  }
}

/**
 * Loads recommendations. A newer request for the same kind of page cancels the previous one, so that a late response
 * can't show recommendations for the previous product.
 */
export const watchUnbxdRecommendations = watch<RecommendationsRequest>(
  UNBXD_RECOMMENDATIONS_REQUEST.START,
  'every',
  function* handleUnbxdRecommendations({ payload }) {
    const isNewerRequest = (action: { type: string; payload?: RecommendationsRequest }) =>
      action.type === UNBXD_RECOMMENDATIONS_REQUEST.START &&
      action.payload?.pageType === payload.pageType &&
      action.payload.catlevel1Name === payload.catlevel1Name;
    yield* race({ loaded: call(loadRecommendations, payload), replaced: take(isNewerRequest) });
  },
);
