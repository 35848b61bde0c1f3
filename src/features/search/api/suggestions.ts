import type { SuggestionsRequest, SuggestionsResponse } from '../state/suggestions';
import { fetchFromSearchService } from './searchService';

/** Maximum number of suggestions of each kind. */
export interface SuggestionLimits {
  querySuggestions: number;
  topSearches: number;
}

/** Fetches popular searches, or suggestions for the text that the shopper is typing. */
export function fetchSearchSuggestions(
  { searchText, from }: SuggestionsRequest,
  { querySuggestions, topSearches }: SuggestionLimits,
  customerPK?: string,
) {
  if (from === 'topSearches') {
    const query = {
      q: '*',
      'topQueries.count': topSearches,
      'popularProducts.count': 0,
      'keywordSuggestions.count': 0,
    };
    // Popular searches are the same for all shoppers.
    return fetchFromSearchService<SuggestionsResponse>('autosuggest', query, { isAnonymous: true });
  }
  const query = {
    q: searchText,
    version: 'V2',
    'keywordSuggestions.count': querySuggestions,
    'inFields.count': 0,
    'promotedSuggestion.count': 0,
    'topQueries.count': querySuggestions,
    'popularProducts.count': 0,
  };
  return fetchFromSearchService<SuggestionsResponse>('autosuggest', query, { customerPK });
}

/** Names under which the web shop uses this code. */
export { fetchSearchSuggestions as unbxdAutoSuggestApi };
