/** Reports about searches, for analytics, marketing and the search service. */

import { BUILD_CONCEPT } from '@/config/build';
import { reportSearchStep } from '@/services/reports';
import { logMoengageEvent } from '@/services/reports/marketing';
import { triggerUnbxdEvent } from '@/services/reports/searchTracker';

/** Lists from which the shopper can choose a term, with their names in analytics events. */
const TERM_SOURCES = {
  fromsuggesion: { eventKind: 'addTosearchFromsuggesion', suggestionType: 'KEYWORD_SUGGESTION' },
  topSearches: { eventKind: 'topSearchClick', suggestionType: 'TRENDING_QUERIES' },
  fromRecent: { eventKind: 'addTosearchFromRecent', suggestionType: undefined },
} as const;

export interface ChosenTerm {
  term: string;
  /** List from which the shopper has chosen the term. */
  from: keyof typeof TERM_SOURCES;
  /** Index of the term in its list, counted from 0. */
  index: number;
}

const reportSearchToMarketing = (term: string) =>
  logMoengageEvent('EVENT_SEARCH', { mo_search_string: term, mo_concept: BUILD_CONCEPT, mo_success: true });

/** Reports that the shopper has chosen a term from a list instead of typing it. */
export function reportChosenTerm({ term, from, index }: ChosenTerm, typedText: string, customerPK?: string) {
  const { eventKind, suggestionType } = TERM_SOURCES[from];
  const autosuggest_data = suggestionType && {
    autosuggest_type: suggestionType,
    autosuggest_suggestion: term,
    field_name: 'autosuggest',
    field_value: term,
    src_field: '',
    internal_query: typedText,
  };
  void triggerUnbxdEvent({ action: 'search', customerPK, data: { query: term, autosuggest_data } });
  void reportSearchStep({ eventLabel: term, eventValue: index + 1 }, eventKind);
  reportSearchToMarketing(term);
}

export function reportTypedTerm(term: string, customerPK?: string) {
  void reportSearchStep({ eventLabel: term }, 'searchSubmit');
  if (!term) return;
  void triggerUnbxdEvent({ action: 'search', customerPK, data: { query: term } });
  reportSearchToMarketing(term);
}
