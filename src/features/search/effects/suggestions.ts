import { call, put, race, select, take } from 'typed-redux-saga';
import { getReactConfigStateSelector } from '@/app/configuration/configSelectors';
import { failureOf } from '@/app/http';
import { type StartAction, watch } from '@/app/workers';
import { UNBXD_AUTO_SUGGESTIONS } from '@/config/actionTypes';
import { getUserInfo } from '@/features/auth/state/user';
import { unbxdAutoSuggestApi } from '../api/suggestions';
import {
  type SuggestionsRequest,
  unbxdAutoSuggestionFailure,
  unbxdAutoSuggestionSuccess,
  unbxdTopSearchesSuccess,
} from '../state/suggestions';

function* unbxdAutoSuggestionSaga(request: SuggestionsRequest) {
  const { querySuggestionsCount, topSearchesCount } =
    (yield* select(getReactConfigStateSelector)).unbxd ?? {};
  const limits = {
    querySuggestions: querySuggestionsCount?.hitsLimit?.phone ?? 10,
    topSearches: topSearchesCount?.hitsLimit?.desktop ?? 10,
  };
  const { customerPK } = yield* select(getUserInfo);
  try {
    const answer = yield* call(unbxdAutoSuggestApi, request, limits, customerPK);
    const success = request.from === 'topSearches' ? unbxdTopSearchesSuccess : unbxdAutoSuggestionSuccess;
    yield* put(success(answer));
  } catch (error) {
    yield* put(unbxdAutoSuggestionFailure(failureOf(error)));
  }
}

/** A late answer would replace that to the text typed since, so each request ends the last of its kind. */
export const watchUnbxdAutoSuggestion = watch<SuggestionsRequest>(
  UNBXD_AUTO_SUGGESTIONS.START,
  'every',
  function* ({ payload }) {
    const isNext = (action: Partial<StartAction<SuggestionsRequest>>) =>
      action.type === UNBXD_AUTO_SUGGESTIONS.START && action.payload?.from === payload.from;
    yield* race({ answered: call(unbxdAutoSuggestionSaga, payload), overtaken: take(isNext) });
  },
);
