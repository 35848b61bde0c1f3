import { call, put, type SagaGenerator, select } from 'typed-redux-saga';
import {
  CHAT_GPT_QUERY_REQUEST,
  CHAT_GPT_UNBXD_REQUEST,
  SMART_SEARCH_QUESTIONNAIRE_REQUEST,
} from '@/config/actionTypes';
import { getConfiguration } from '@/services/configuration/configSelectors';
import { toApiFailure } from '@/services/http';
import { getTokenResponse } from '@/services/session/tokenSlice';
import { watch } from '@/services/workers';
import { fetchKeywordsFromChat, fetchQuestionnaire, fetchSmartSearchResults } from '../api/smartSearch';
import {
  addSmartSearchQuestion,
  getLastGenderGroup,
  getSmartSearchEntries,
  getSmartSearchKeywords,
  questionnaireRequestFailure,
  questionnaireRequestSuccess,
  setGenderGroups,
  smartSearchQuestionFailure,
  smartSearchQuestionInit,
  smartSearchQuestionSuccess,
  smartSearchResultsInit,
  smartSearchResultsNotFound,
  smartSearchResultsSuccess,
} from '../state/smartSearch';

/** Finds products for the keywords of gender groups, such as "Women", and stores them with the shopper's question. */
function* loadSmartSearchResults(genderGroups: readonly string[], questionId: number): SagaGenerator<void> {
  const keywords = yield* select(getSmartSearchKeywords);
  const results = [];
  for (const group of genderGroups) {
    results.push(...(yield* call(fetchSmartSearchResults, keywords[group] ?? [], group)));
  }
  yield* put(
    results.length
      ? smartSearchResultsSuccess({ results, uniqueId: questionId })
      : smartSearchResultsNotFound({ noResultsFound: true, uniqueId: questionId }),
  );
}

/**
 * Answers a question of the shopper. If there are keywords for several groups, such as "Women" and "Men", the shopper
 * chooses a group first. Later questions use the same group.
 */
export const watchSmartSearchQuestion = watch<{ searchedQuery: string }>(
  CHAT_GPT_QUERY_REQUEST.START,
  'every',
  function* answerQuestion({ payload: { searchedQuery } }) {
    yield* put(smartSearchQuestionInit());
    const { length: uniqueId } = yield* select(getSmartSearchEntries);
    yield* put(addSmartSearchQuestion({ searchedQuery, uniqueId }));
    const { smartSearch = {} } = yield* select(getConfiguration);
    try {
      yield* put(smartSearchQuestionSuccess(yield* call(fetchKeywordsFromChat, searchedQuery, smartSearch)));
    } catch (error) {
      const reason = error instanceof SyntaxError ? 'Chat gpt json parse failed' : undefined;
      yield* put(smartSearchQuestionFailure(toApiFailure(error, reason)));
      return;
    }
    const keywords = yield* select(getSmartSearchKeywords);
    const genderGroups = Object.keys(keywords).filter((group) => keywords[group]?.length);
    const previousGroup = yield* select(getLastGenderGroup);
    const canReuseGroup = genderGroups.includes(previousGroup);
    if (!canReuseGroup) {
      yield* put(setGenderGroups({ genderGroups, searchedQuery, uniqueId }));
      const mustChooseGroup = genderGroups.length > 1;
      if (mustChooseGroup) return;
    }
    yield* put(smartSearchResultsInit());
    yield* call(loadSmartSearchResults, canReuseGroup ? [previousGroup] : genderGroups, uniqueId);
  },
);

export const watchSmartSearchGroup = watch<{ selectedGender: string; uniqueId: number }>(
  CHAT_GPT_UNBXD_REQUEST.START,
  'every',
  function* loadResultsForGroup({ payload: { selectedGender, uniqueId } }) {
    yield* call(loadSmartSearchResults, [selectedGender], uniqueId);
  },
);

export const watchSmartSearchQuestionnaire = watch(
  SMART_SEARCH_QUESTIONNAIRE_REQUEST.START,
  'every',
  function* loadQuestionnaire() {
    const { data } = yield* select(getTokenResponse);
    try {
      const questionnaire = yield* call(fetchQuestionnaire, data.access_token ?? '');
      yield* put(questionnaireRequestSuccess(questionnaire));
    } catch (error) {
      yield* put(questionnaireRequestFailure(toApiFailure(error)));
    }
  },
);

/** Names under which the web shop uses this code. */
export { watchSmartSearchGroup as watchChatGptUnbxd, watchSmartSearchQuestion as watchChatGptQuery };
