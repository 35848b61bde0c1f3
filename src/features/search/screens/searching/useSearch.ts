import { useEffect, useRef, useState } from 'react';
import { useDispatch, useSelector } from 'react-redux';
import { removeAllRecentSearches, removeRecentSearch, rememberSearch } from '@/features/search/api/recentSearches';
import { unbxdAutoSuggestionStart } from '@/features/search/state/suggestions';
import { removeScriptFromInput } from '@/services/formValidators';
import { searchPath } from '@/services/navigation/links';
import { navigate } from '@/services/navigation/navigation';
import { HOME_PATH } from '@/services/navigation/routes';
import { querySuggestionTracker } from '@/services/reports';
import { getUserInfo } from '@/services/session/user';
import { type ChosenTerm, reportChosenTerm, reportTypedTerm } from './searchReports';
import { useRecentSearches } from './useRecentSearches';

/** Long enough to type the next letter. */
const TYPING_PAUSE_MS = 300;
const MIN_LETTERS = 3;

/** A sign that the field doesn't take goes as it is typed; of a pasted text only the first such signs do. */
const cleanInput = (typed: string) => removeScriptFromInput(typed).replace(/[^a-z\d *]+/i, '');

/** Every way to a term, and from there to its listing. */
export function useSearch() {
  const dispatch = useDispatch();
  const { customerPK } = useSelector(getUserInfo);
  const [searchText, setSearchText] = useState('');
  const [recentSearches, setRecentSearches] = useRecentSearches();
  const pause = useRef<ReturnType<typeof setTimeout>>(undefined);
  useEffect(() => () => clearTimeout(pause.current), []);

  const autocompleteSearch = (text: string) => {
    clearTimeout(pause.current);
    if (text)
      pause.current = setTimeout(() => dispatch(unbxdAutoSuggestionStart({ searchText: text })), TYPING_PAUSE_MS);
  };
  const open = (term: string) => {
    void rememberSearch(term);
    navigate(HOME_PATH + searchPath(term));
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
      // Keyboards leave a blank behind the word that they complete.
      const term = searchText.trim();
      reportTypedTerm(term, customerPK);
      if (term) open(term);
    },
    searchTermClicked(chosen: ChosenTerm) {
      reportChosenTerm(chosen, searchText, customerPK);
      setSearchText(chosen.search);
      open(chosen.search);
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
