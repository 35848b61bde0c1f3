import { call, put, race, type SagaGenerator, take } from 'typed-redux-saga';
import { UNBXD_RECOMMENDATIONS_REQUEST } from '@/config/actionTypes';
import { toApiFailure } from '@/services/http';
import { watch } from '@/services/workers';
import { fetchRecommendations } from '../api/recommendations';
import {
  departmentRecommendationsSuccess,
  homeRecommendationsSuccess,
  type RecommendationsRequest,
  recommendationsFailure,
  recommendationsSuccess,
  searchRecommendationsSuccess,
} from '../state/recommendations';

/** Loads recommendations from the search service. Each type of page has its own field in the store for them. */
function* loadRecommendations(query: RecommendationsRequest): SagaGenerator<void> {
  const { pageType, catlevel1Name } = query;
  const isHomePage = pageType === 'UBER_HOME';
  const isSearchPage = pageType === 'HOME';
  try {
    const response = yield* call(fetchRecommendations, query);
    if (isHomePage) {
      yield* put(homeRecommendationsSuccess(response));
      return;
    }
    if (pageType === 'CATEGORY') {
      yield* put(departmentRecommendationsSuccess({ ...response, catlevel1Name }));
      return;
    }
    // The response for the search page is stored in two fields, because the product page reads both.
    if (isSearchPage) yield* put(searchRecommendationsSuccess(response));
    yield* put(recommendationsSuccess(response));
  } catch (error) {
    yield* put(recommendationsFailure(toApiFailure(error)));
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
