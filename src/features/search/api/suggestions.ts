import type { SuggestionsAnswer, SuggestionsRequest } from '../state/suggestions';
import { searchRequest } from './searchService';

/** At most so many of each kind. */
export interface SuggestionLimits {
  querySuggestions: number;
  topSearches: number;
}

export const unbxdAutoSuggestApi = (
  { searchText, from }: SuggestionsRequest,
  { querySuggestions, topSearches }: SuggestionLimits,
  customerPK?: string,
) =>
  from === 'topSearches'
    ? searchRequest<SuggestionsAnswer>(
        'autosuggest',
        {
          q: '*',
          'topQueries.count': topSearches,
          'popularProducts.count': 0,
          'keywordSuggestions.count': 0,
        },
        // What is popular is the same for everybody.
        null,
      )
    : searchRequest<SuggestionsAnswer>(
        'autosuggest',
        {
          q: searchText,
          version: 'V2',
          'keywordSuggestions.count': querySuggestions,
          'inFields.count': 0,
          'promotedSuggestion.count': 0,
          'topQueries.count': querySuggestions,
          'popularProducts.count': 0,
        },
        customerPK,
      );
