/** Reports about searches, for analytics, marketing and the search service. */

import { BUILD_CONCEPT } from '@/config/build';
import { querySuggestionTracker } from '@/services/reports';
import { logMoengageEvent } from '@/services/reports/marketing';
import { triggerUnbxdEvent } from '@/services/reports/searchTracker';

/** Lists from which the shopper can choose a term, with their names in reports. */
const TERM_SOURCES = {
  fromsuggesion: { kind: 'addTosearchFromsuggesion', type: 'KEYWORD_SUGGESTION' },
  topSearches: { kind: 'topSearchClick', type: 'TRENDING_QUERIES' },
  fromRecent: { kind: 'addTosearchFromRecent', type: undefined },
} as const;

export interface ChosenTerm {
  search: string;
  from: keyof typeof TERM_SOURCES;
  /** Index of the term in its list, counted from 0. */
  index: number;
}

const reportToMarketing = (term: string) =>
  logMoengageEvent('EVENT_SEARCH', { mo_search_string: term, mo_concept: BUILD_CONCEPT, mo_success: true });

/** Reports that the shopper has chosen a term from a list instead of typing it. */
export function reportChosenTerm(
  { search, from, index }: ChosenTerm,
  typedText: string,
  customerPK?: string,
) {
  const { kind, type } = TERM_SOURCES[from];
  const autosuggest_data = type && {
    autosuggest_type: type,
    autosuggest_suggestion: search,
    field_name: 'autosuggest',
    field_value: search,
    src_field: '',
    internal_query: typedText,
  };
  void triggerUnbxdEvent({ action: 'search', customerPK, data: { query: search, autosuggest_data } });
  void querySuggestionTracker({ eventLabel: search, eventValue: index + 1 }, kind);
  reportToMarketing(search);
}

export function reportTypedTerm(term: string, customerPK?: string) {
  void querySuggestionTracker({ eventLabel: term }, 'searchSubmit');
  if (!term) return;
  void triggerUnbxdEvent({ action: 'search', customerPK, data: { query: term } });
  reportToMarketing(term);
}
