import { useEffect, useRef, useState } from 'react';
import { useDispatch, useSelector } from 'react-redux';
import {
  addRecentSearch,
  removeAllRecentSearches,
  removeRecentSearch,
} from '@/features/search/api/recentSearches';
import { unbxdAutoSuggestionStart } from '@/features/search/state/suggestions';
import { removeScriptFromInput } from '@/services/formValidators';
import { getSearchPath } from '@/services/navigation/links';
import { navigate } from '@/services/navigation/navigation';
import { HOME_PATH } from '@/services/navigation/routes';
import { querySuggestionTracker } from '@/services/reports';
import { getUserInfo } from '@/services/session/user';
import { type ChosenTerm, reportChosenTerm, reportTypedTerm } from './searchReports';
import { useRecentSearches } from './useRecentSearches';

/** Suggestions are requested when the shopper stops typing for this long. */
const TYPING_PAUSE_MS = 300;
const MIN_LETTERS = 3;

/** Removes characters that aren't allowed in a search. In a pasted text, only the first group of them is removed. */
const cleanInput = (typed: string) => removeScriptFromInput(typed).replace(/[^a-z\d *]+/i, '');

/** Provides the search screen with the typed text, the recent searches, and functions for all buttons. */
export function useSearch() {
  const dispatch = useDispatch();
  const { customerPK } = useSelector(getUserInfo);
  const [searchText, setSearchText] = useState('');
  const [recentSearches, setRecentSearches] = useRecentSearches();
  const suggestionTimer = useRef<ReturnType<typeof setTimeout>>(undefined);
  useEffect(() => () => clearTimeout(suggestionTimer.current), []);

  const autocompleteSearch = (text: string) => {
    clearTimeout(suggestionTimer.current);
    if (!text) return;
    const loadSuggestions = () => dispatch(unbxdAutoSuggestionStart({ searchText: text }));
    suggestionTimer.current = setTimeout(loadSuggestions, TYPING_PAUSE_MS);
  };
  const openListing = (term: string) => {
    void addRecentSearch(term);
    navigate(HOME_PATH + getSearchPath(term));
  };

  return {
    searchText,
    recentSearches,
    hasSuggestions: searchText.length >= MIN_LETTERS,
    clear: () => setSearchText(''),
    startAlgoliaSearch(typed: string) {
      if (typed === ' ') return;
      const text = cleanInput(typed);
      if (typed.length >= MIN_LETTERS) autocompleteSearch(text);
      setSearchText(text);
    },
    submitSearch() {
      // Phone keyboards add a space after a word that they have completed.
      const term = searchText.trim();
      reportTypedTerm(term, customerPK);
      if (term) openListing(term);
    },
    searchTermClicked(chosen: ChosenTerm) {
      reportChosenTerm(chosen, searchText, customerPK);
      setSearchText(chosen.search);
      openListing(chosen.search);
    },
    addToSearch(term: string, from: ChosenTerm['from']) {
      setSearchText(term);
      autocompleteSearch(term);
      const kind = from === 'fromRecent' ? 'addFromRecentSearch' : 'addFromResultsSearch';
      void querySuggestionTracker({ eventLabel: 'Autofill (Up arrow)' }, kind);
    },
    removeFromRecentSearch(term: string) {
      void removeRecentSearch(term).then(setRecentSearches);
      void querySuggestionTracker({ eventLabel: 'Delete query (Cross button)' }, 'deleteRecentSearch');
    },
    clearRecentSearches() {
      void removeAllRecentSearches();
      setRecentSearches([]);
      void querySuggestionTracker({ eventLabel: 'Clear All Clicked' }, 'clearAllRecentSearchs');
    },
  };
}
