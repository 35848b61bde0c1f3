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

function* loadRecommendations(wish: RecommendationsRequest): SagaGenerator<void> {
  const { pageType, catlevel1Name } = wish;
  try {
    const answer = yield* call(unbxdRecommendationApi, wish);
    if (pageType === 'UBER_HOME') yield* put(unbxdRecommendationsHomeSuccess(answer));
    else if (pageType === 'CATEGORY') {
      yield* put(unbxdRecommendationsCategorySuccess({ ...answer, catlevel1Name }));
    } else {
      // The search screen's rail has an answer of its own, and falls back to the product page's.
      if (pageType === 'HOME') yield* put(unbxdRecommendationsRecentlyViewedSuccess(answer));
      yield* put(unbxdRecommendationsSuccess(answer));
    }
  } catch (error) {
    yield* put(unbxdRecommendationsFailure(toApiFailure(error)));
  }
}

/** Another wish whose answer goes to the same place. */
const replaces =
  ({ pageType, catlevel1Name }: RecommendationsRequest) =>
  ({ type, payload }: { type: string; payload?: RecommendationsRequest }) =>
    type === UNBXD_RECOMMENDATIONS_REQUEST.START &&
    payload?.pageType === pageType &&
    payload.catlevel1Name === catlevel1Name;

/** Whoever has gone on to another product no longer waits for what goes with the one before. */
export const watchUnbxdRecommendations = watch<RecommendationsRequest>(
  UNBXD_RECOMMENDATIONS_REQUEST.START,
  'every',
  function* handleUnbxdRecommendations({ payload }) {
    yield* race({ shown: call(loadRecommendations, payload), another: take(replaces(payload)) });
  },
);
