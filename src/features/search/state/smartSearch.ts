/**
 * Searching in the shopper's own words: a chat service turns them into keywords, grouped by gender, for which a few
 * products each are looked up.
 */

import {
  CHAT_GPT_QUERY_REQUEST,
  CHAT_GPT_UNBXD_REQUEST,
  SMART_SEARCH_QUESTIONNAIRE_REQUEST,
} from '@/config/actionTypes';
import { RESPONSE_RECEIVED, requestActions, requestSlice } from '@/services/slices/requestSlice';
import type { RootState } from '@/shell/store/reducers';
import type { UnbxdProduct } from './listing';

export interface KeywordGroups {
  [group: string]: string[];
}

export interface SmartSearchResult {
  keyword: string;
  category: string;
  productData: readonly UnbxdProduct[];
}

/** One question of the shopper. */
export interface SmartSearchEntry {
  searchedQuery: string;
  /** How many questions were asked before this one. */
  uniqueId: number;
  /** The groups to choose from. */
  genderGroups?: string[];
  selectedGender?: string;
  results?: SmartSearchResult[];
  noResultsFound?: boolean;
}

export const {
  init: chatGptQueryRequestInit,
  start: chatGptQueryRequest,
  success: chatGptQueryRequestSuccess,
  failure: chatGptQueryRequestFailure,
} = requestActions<{ searchedQuery: string }, { results?: KeywordGroups }>(CHAT_GPT_QUERY_REQUEST);
export const chatGptQueryReducer = requestSlice<{ results?: KeywordGroups }>(CHAT_GPT_QUERY_REQUEST, {
  keepDataOn: ['INIT', 'REJECTED'],
});

const NO_GROUPS: KeywordGroups = {};
export const getChatGptQueryState = (state: RootState) => state.chatGptQueryReducer;
export const getChatGptQueryFetching = (state: RootState) => state.chatGptQueryReducer.fetching;
export const getChatGptQueryResults = (state: RootState) =>
  state.chatGptQueryReducer.data.results ?? NO_GROUPS;

/** Part of an entry, with the number that says which. */
type EntryFields<Members extends keyof SmartSearchEntry> = Required<Pick<SmartSearchEntry, Members | 'uniqueId'>>;

export const {
  init: chatGptUnbxdRequestInit,
  start: chatGptUnbxdRequest,
  success: chatGptUnbxdRequestSuccess,
  failure: chatGptUnbxdRequestFailure,
} = requestActions<EntryFields<'selectedGender'>, EntryFields<'results'>>(CHAT_GPT_UNBXD_REQUEST);
export const chatGptUnbxdReset = () => ({ type: CHAT_GPT_UNBXD_REQUEST.RESET });
export const chatGptSearchQuery = (payload: EntryFields<'searchedQuery'>) => ({
  type: CHAT_GPT_UNBXD_REQUEST.SEARCH_QUERY,
  payload,
});
export const chatGptGenderKeywords = (payload: EntryFields<'genderGroups' | 'searchedQuery'>) => ({
  type: CHAT_GPT_UNBXD_REQUEST.GENDERGROUPS,
  payload,
});
export const chatGptSelectedGender = (payload: EntryFields<'selectedGender'>) => ({
  type: CHAT_GPT_UNBXD_REQUEST.SELECTEDGENDER,
  payload,
});
export const chatGptUnbxdResultsNotFound = (payload: EntryFields<'noResultsFound'>) => ({
  type: CHAT_GPT_UNBXD_REQUEST.NORESULTS,
  payload,
});

interface SmartSearchData {
  response?: SmartSearchEntry[];
}

const updateEntry = ({ response }: SmartSearchData, change: EntryFields<never>) => ({
  response: response?.map((entry) => (entry.uniqueId === change.uniqueId ? { ...entry, ...change } : entry)),
});

/** The group chosen last serves later questions too. */
export const chatGptUnbxdReducer = requestSlice<SmartSearchData, { globalSelectedGender: string }>(
  CHAT_GPT_UNBXD_REQUEST,
  {
    keepDataOn: ['INIT', 'REJECTED'],
    extra: { globalSelectedGender: '' },
    answers: {
      [CHAT_GPT_UNBXD_REQUEST.SEARCH_QUERY]: ({ response = [] }, entry: SmartSearchEntry) => ({
        response: [...response, entry],
      }),
      [CHAT_GPT_UNBXD_REQUEST.GENDERGROUPS]: updateEntry,
      [CHAT_GPT_UNBXD_REQUEST.SELECTEDGENDER]: updateEntry,
      [CHAT_GPT_UNBXD_REQUEST.FULFILLED]: updateEntry,
      [CHAT_GPT_UNBXD_REQUEST.NORESULTS]: updateEntry,
    },
    cases: {
      [CHAT_GPT_UNBXD_REQUEST.SELECTEDGENDER]: (state, { selectedGender }: EntryFields<'selectedGender'>) => ({
        ...state,
        fetching: true,
        fetched: false,
        globalSelectedGender: selectedGender || state.globalSelectedGender,
      }),
      [CHAT_GPT_UNBXD_REQUEST.REJECTED]: (state) => ({ ...state, fetched: false }),
      [CHAT_GPT_UNBXD_REQUEST.RESET]: (state) => ({ ...state, ...RESPONSE_RECEIVED }),
    },
  },
);

const NO_ENTRIES: SmartSearchEntry[] = [];
export const getChatGptUnbxdState = (state: RootState) => state.chatGptUnbxdReducer;
export const getChatGptUnbxdQueryState = (state: RootState) =>
  state.chatGptUnbxdReducer.data.response ?? NO_ENTRIES;
export const getUnbxdGlobalSelectedGenderState = (state: RootState) =>
  state.chatGptUnbxdReducer.globalSelectedGender;
export const getChatGptUnbxdFetchingState = (state: RootState) => state.chatGptUnbxdReducer.fetching;

export interface Questionnaire {
  questions?: unknown[];
}

export const {
  init: questionnaireRequestInit,
  start: questionnaireRequest,
  success: questionnaireRequestSuccess,
  failure: questionnaireRequestFailure,
} = requestActions<void, Questionnaire>(SMART_SEARCH_QUESTIONNAIRE_REQUEST);
export const smartSearchQuestionnaireReducer = requestSlice<Questionnaire>(
  SMART_SEARCH_QUESTIONNAIRE_REQUEST,
  { keepDataOn: ['INIT', 'REJECTED'] },
);

const NO_QUESTIONS: unknown[] = [];
export const getQuestionnaireList = (state: RootState) =>
  state.smartSearchQuestionnaireReducer.data.questions ?? NO_QUESTIONS;
export const getQuestionnaireListFetching = (state: RootState) =>
  state.smartSearchQuestionnaireReducer.fetching;
