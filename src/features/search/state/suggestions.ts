/** Suggestions of the search screen: completions of the text that the shopper is typing, and popular searches. */
import { createSelector } from 'reselect';
import { SEARCH_DIALOG, UNBXD_AUTO_SUGGESTIONS, UNBXD_TOP_SEARCHES } from '@/config/actionTypes';
import { toRecordList } from '@/services/records';
import { plainSlice } from '@/services/slices/plainSlice';
import { requestActions, requestSlice } from '@/services/slices/requestSlice';
import type { RootState } from '@/shell/store/reducers';

export interface SuggestionsAnswer {
  response?: { products?: { doctype?: string; autosuggest?: string; categoryL1_in?: string[] }[] };
}

interface Suggestions {
  autoSuggest?: SuggestionsAnswer;
  topSearches?: SuggestionsAnswer;
}

export interface SuggestionsRequest {
  searchText?: string;
  /** If set, the request is for popular searches instead of completions. */
  from?: 'topSearches';
}

export const {
  init: unbxdAutoSuggestionInit,
  start: unbxdAutoSuggestionStart,
  success: unbxdAutoSuggestionSuccess,
  failure: unbxdAutoSuggestionFailure,
} = requestActions<SuggestionsRequest, SuggestionsAnswer>(UNBXD_AUTO_SUGGESTIONS);
export const unbxdTopSearchesSuccess = (payload: SuggestionsAnswer) => ({
  type: UNBXD_TOP_SEARCHES.FULFILLED,
  payload,
});

export const unbxdAutoSuggestionReducer = requestSlice<Suggestions>(UNBXD_AUTO_SUGGESTIONS, {
  keepDataOn: ['INIT'],
  answers: {
    [UNBXD_AUTO_SUGGESTIONS.FULFILLED]: (data, autoSuggest: SuggestionsAnswer) => ({ ...data, autoSuggest }),
    [UNBXD_TOP_SEARCHES.FULFILLED]: (data, topSearches: SuggestionsAnswer) => ({ ...data, topSearches }),
  },
});

const getSuggestionsOfType = (response: SuggestionsAnswer | undefined, ...doctypes: string[]) =>
  toRecordList(response?.response?.products)
    .filter(({ doctype = '' }) => doctypes.includes(doctype))
    .map(({ autosuggest = '' }) => ({ query: autosuggest }));

export const getUnbxdAutoSuggestionsResponse = createSelector(
  (state: RootState) => state.unbxdAutoSuggestionReducer.data.autoSuggest,
  (response) => getSuggestionsOfType(response, 'KEYWORD_SUGGESTION', 'TOP_SEARCH_QUERIES'),
);
export const getUnbxdTopSearches = createSelector(
  (state: RootState) => state.unbxdAutoSuggestionReducer.data.topSearches,
  (response) => getSuggestionsOfType(response, 'TOP_SEARCH_QUERIES'),
);

/** Only the web shop uses this slice, because its search is a dialog. */
export const searchDialogReducer = plainSlice(
  { toggleSearch: false, data: {} },
  {
    [SEARCH_DIALOG.TOGGLE_SEARCH_DIALOG]: (state) => ({ ...state, toggleSearch: !state.toggleSearch }),
  },
);
