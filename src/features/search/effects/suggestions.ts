import type { Action } from 'redux';
import { call, put, race, select, take } from 'typed-redux-saga';
import { UNBXD_AUTO_SUGGESTIONS } from '@/config/actionTypes';
import { getReactConfigStateSelector } from '@/services/configuration/configSelectors';
import { toApiFailure } from '@/services/http';
import { getUserInfo } from '@/services/session/user';
import { type StartAction, watchAcrossSessions } from '@/services/workers';
import { unbxdAutoSuggestApi } from '../api/suggestions';
import {
  type SuggestionsRequest,
  unbxdAutoSuggestionFailure,
  unbxdAutoSuggestionSuccess,
  unbxdTopSearchesSuccess,
} from '../state/suggestions';

/** Completions and popular searches are asked for side by side, each of them only for the latest request. */
const matchNewerRequest =
  ({ from }: SuggestionsRequest) =>
  (action: Action) =>
    action.type === UNBXD_AUTO_SUGGESTIONS.START &&
    (action as StartAction<SuggestionsRequest>).payload.from === from;

function* unbxdAutoSuggestionSaga({ payload: request }: StartAction<SuggestionsRequest>) {
  const { querySuggestionsCount, topSearchesCount } =
    (yield* select(getReactConfigStateSelector)).unbxd ?? {};
  const limits = {
    querySuggestions: querySuggestionsCount?.hitsLimit?.phone ?? 10,
    topSearches: topSearchesCount?.hitsLimit?.desktop ?? 10,
  };
  const { customerPK } = yield* select(getUserInfo);
  try {
    const { answer } = yield* race({
      answer: call(unbxdAutoSuggestApi, request, limits, customerPK),
      newer: take(matchNewerRequest(request)),
    });
    if (!answer) return;
    const success = request.from === 'topSearches' ? unbxdTopSearchesSuccess : unbxdAutoSuggestionSuccess;
    yield* put(success(answer));
  } catch (error) {
    yield* put(unbxdAutoSuggestionFailure(toApiFailure(error)));
  }
}

export const watchUnbxdAutoSuggestion = watchAcrossSessions(
  UNBXD_AUTO_SUGGESTIONS.START,
  'every',
  unbxdAutoSuggestionSaga,
);
