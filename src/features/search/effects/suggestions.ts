import { call, put, select } from 'typed-redux-saga';
import { UNBXD_AUTO_SUGGESTIONS } from '@/config/actionTypes';
import { getReactConfigStateSelector } from '@/services/configuration/configSelectors';
import { failureOf } from '@/services/http';
import { getUserInfo } from '@/services/session/user';
import { type StartAction, watchForAnyone } from '@/services/workers';
import { unbxdAutoSuggestApi } from '../api/suggestions';
import {
  type SuggestionsRequest,
  unbxdAutoSuggestionFailure,
  unbxdAutoSuggestionSuccess,
  unbxdTopSearchesSuccess,
} from '../state/suggestions';

function* unbxdAutoSuggestionSaga({ payload: request }: StartAction<SuggestionsRequest>) {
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

export const watchUnbxdAutoSuggestion = watchForAnyone(
  UNBXD_AUTO_SUGGESTIONS.START,
  'every',
  unbxdAutoSuggestionSaga,
);
