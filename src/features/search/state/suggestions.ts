/** Suggestions on the search screen: some for the text that the shopper is typing, and popular searches. */
import { createSelector } from 'reselect';
import { SEARCH_DIALOG, UNBXD_AUTO_SUGGESTIONS, UNBXD_TOP_SEARCHES } from '@/config/actionTypes';
import { toRecordList } from '@/services/records';
import { createSlice } from '@/services/slices/plainSlice';
import { createRequestActions, createRequestSlice } from '@/services/slices/requestSlice';
import type { RootState } from '@/shell/store/reducers';

export interface SuggestionsResponse {
  response?: { products?: { doctype?: string; autosuggest?: string; categoryL1_in?: string[] }[] };
  /** Text that the suggestions are for. Added by the app. */
  searchText?: string;
}

interface Suggestions {
  autoSuggest?: SuggestionsResponse;
  topSearches?: SuggestionsResponse;
}

export interface SuggestionsRequest {
  searchText?: string;
  /** If set, popular searches are requested instead of suggestions for the typed text. */
  from?: 'topSearches';
}

export const {
  init: searchSuggestionsInit,
  start: searchSuggestionsStart,
  success: searchSuggestionsSuccess,
  failure: searchSuggestionsFailure,
} = createRequestActions<SuggestionsRequest, SuggestionsResponse>(UNBXD_AUTO_SUGGESTIONS);
export const topSearchesSuccess = (payload: SuggestionsResponse) => ({
  type: UNBXD_TOP_SEARCHES.FULFILLED,
  payload,
});

export const unbxdAutoSuggestionReducer = createRequestSlice<Suggestions>(UNBXD_AUTO_SUGGESTIONS, {
  keepDataOn: ['INIT'],
  dataReducers: {
    [UNBXD_AUTO_SUGGESTIONS.FULFILLED]: (data, autoSuggest: SuggestionsResponse) => ({
      ...data,
      autoSuggest,
    }),
    [UNBXD_TOP_SEARCHES.FULFILLED]: (data, topSearches: SuggestionsResponse) => ({ ...data, topSearches }),
  },
});

const getSuggestionsOfType = (response: SuggestionsResponse | undefined, ...doctypes: string[]) =>
  toRecordList(response?.response?.products)
    .filter(({ doctype = '' }) => doctypes.includes(doctype))
    .map(({ autosuggest = '' }) => ({ query: autosuggest }));

export const getSearchSuggestions = createSelector(
  (state: RootState) => state.unbxdAutoSuggestionReducer.data.autoSuggest,
  (response) => getSuggestionsOfType(response, 'KEYWORD_SUGGESTION', 'TOP_SEARCH_QUERIES'),
);
/** Returns the text that the suggestions in the store are for. */
export const getSuggestedText = (state: RootState) =>
  state.unbxdAutoSuggestionReducer.data.autoSuggest?.searchText ?? '';
export const getTopSearches = createSelector(
  (state: RootState) => state.unbxdAutoSuggestionReducer.data.topSearches,
  (response) => getSuggestionsOfType(response, 'TOP_SEARCH_QUERIES'),
);

/** State of the web shop's search dialog. The app has a search screen instead, and nothing in it changes this state. */
export const searchDialogReducer = createSlice(
  { toggleSearch: false, data: {} },
  {
    [SEARCH_DIALOG.TOGGLE_SEARCH_DIALOG]: (state) => ({ ...state, toggleSearch: !state.toggleSearch }),
  },
);

/** Names under which the web shop uses this code. */
export {
  getSearchSuggestions as getUnbxdAutoSuggestionsResponse,
  getTopSearches as getUnbxdTopSearches,
  searchSuggestionsFailure as unbxdAutoSuggestionFailure,
  searchSuggestionsInit as unbxdAutoSuggestionInit,
  searchSuggestionsStart as unbxdAutoSuggestionStart,
  searchSuggestionsSuccess as unbxdAutoSuggestionSuccess,
  topSearchesSuccess as unbxdTopSearchesSuccess,
};
