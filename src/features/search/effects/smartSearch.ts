import { call, put, type SagaGenerator, select } from 'typed-redux-saga';
import {
  CHAT_GPT_QUERY_REQUEST,
  CHAT_GPT_UNBXD_REQUEST,
  SMART_SEARCH_QUESTIONNAIRE_REQUEST,
} from '@/config/actionTypes';
import { getReactConfigStateSelector } from '@/services/configuration/configSelectors';
import { toApiFailure } from '@/services/http';
import { getTokenResponse } from '@/services/session/tokenSlice';
import { watch } from '@/services/workers';
import { chatGptApi, fetchChatGptUnbxdResults, smartSearchQuestionnaireApi } from '../api/smartSearch';
import {
  chatGptGenderKeywords,
  chatGptQueryRequestFailure,
  chatGptQueryRequestInit,
  chatGptQueryRequestSuccess,
  chatGptSearchQuery,
  chatGptUnbxdRequestInit,
  chatGptUnbxdRequestSuccess,
  chatGptUnbxdResultsNotFound,
  getChatGptQueryResults,
  getChatGptUnbxdQueryState,
  getUnbxdGlobalSelectedGenderState,
  questionnaireRequestFailure,
  questionnaireRequestSuccess,
} from '../state/smartSearch';

/** Finds products for the keywords of gender groups, such as "Women", and stores them with the shopper's question. */
function* loadSmartSearchResults(genderGroups: readonly string[], questionId: number): SagaGenerator<void> {
  const keywords = yield* select(getChatGptQueryResults);
  const results = [];
  for (const group of genderGroups) {
    results.push(...(yield* call(fetchChatGptUnbxdResults, keywords[group] ?? [], group)));
  }
  yield* put(
    results.length
      ? chatGptUnbxdRequestSuccess({ results, uniqueId: questionId })
      : chatGptUnbxdResultsNotFound({ noResultsFound: true, uniqueId: questionId }),
  );
}

/**
 * Answers a question of the shopper. If there are keywords for several groups, such as "Women" and "Men", the shopper
 * chooses a group first. Later questions use the same group.
 */
export const watchChatGptQuery = watch<{ searchedQuery: string }>(
  CHAT_GPT_QUERY_REQUEST.START,
  'every',
  function* chatGptQuerySaga({ payload: { searchedQuery } }) {
    yield* put(chatGptQueryRequestInit());
    const { length: uniqueId } = yield* select(getChatGptUnbxdQueryState);
    yield* put(chatGptSearchQuery({ searchedQuery, uniqueId }));
    const { smartSearch = {} } = yield* select(getReactConfigStateSelector);
    try {
      yield* put(chatGptQueryRequestSuccess(yield* call(chatGptApi, searchedQuery, smartSearch)));
    } catch (error) {
      const reason = error instanceof SyntaxError ? 'Chat gpt json parse failed' : undefined;
      yield* put(chatGptQueryRequestFailure(toApiFailure(error, reason)));
      return;
    }
    const keywords = yield* select(getChatGptQueryResults);
    const genderGroups = Object.keys(keywords).filter((group) => keywords[group]?.length);
    const previousGroup = yield* select(getUnbxdGlobalSelectedGenderState);
    const canReuseGroup = genderGroups.includes(previousGroup);
    if (!canReuseGroup) {
      yield* put(chatGptGenderKeywords({ genderGroups, searchedQuery, uniqueId }));
      const mustChooseGroup = genderGroups.length > 1;
      if (mustChooseGroup) return;
    }
    yield* put(chatGptUnbxdRequestInit());
    yield* call(loadSmartSearchResults, canReuseGroup ? [previousGroup] : genderGroups, uniqueId);
  },
);

export const watchChatGptUnbxd = watch<{ selectedGender: string; uniqueId: number }>(
  CHAT_GPT_UNBXD_REQUEST.START,
  'every',
  function* chatGptUnbxdSaga({ payload: { selectedGender, uniqueId } }) {
    yield* call(loadSmartSearchResults, [selectedGender], uniqueId);
  },
);

export const watchSmartSearchQuestionnaire = watch(
  SMART_SEARCH_QUESTIONNAIRE_REQUEST.START,
  'every',
  function* smartSearchQuestionnaireSaga() {
    const { data } = yield* select(getTokenResponse);
    try {
      const questionnaire = yield* call(smartSearchQuestionnaireApi, data.access_token ?? '');
      yield* put(questionnaireRequestSuccess(questionnaire));
    } catch (error) {
      yield* put(questionnaireRequestFailure(toApiFailure(error)));
    }
  },
);
