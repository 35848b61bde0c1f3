import { useEffect, useRef, useState } from 'react';
import { useDispatch, useSelector } from 'react-redux';
import {
  addRecentSearch,
  removeAllRecentSearches,
  removeRecentSearch,
} from '@/features/search/api/recentSearches';
import { getSuggestedText, searchSuggestionsStart } from '@/features/search/state/suggestions';
import { removeScriptFromInput } from '@/services/formValidators';
import { getSearchPathForTypedTerm } from '@/services/navigation/links';
import { navigate } from '@/services/navigation/navigation';
import { HOME_PATH } from '@/services/navigation/routes';
import { reportSearchStep } from '@/services/reports';
import { getUserInfo } from '@/services/session/user';
import { type ChosenTerm, reportChosenTerm, reportTypedTerm } from './searchReports';
import { useRecentSearches } from './useRecentSearches';

/** Suggestions are requested when the shopper stops typing for this long. */
const TYPING_PAUSE_MS = 300;
const MIN_LETTERS_FOR_SUGGESTIONS = 3;

/**
 * Removes the first group of characters that aren't allowed in a search. This is enough while the shopper types,
 * because it runs after each letter. A pasted text may keep others.
 */
const removeFirstSpecialCharacters = (typed: string) =>
  removeScriptFromInput(typed).replace(/[^a-z\d *]+/i, '');

/** Returns the state of the search screen, and a function for each of its buttons. */
export function useSearchScreen() {
  const dispatch = useDispatch();
  const { customerPK } = useSelector(getUserInfo);
  const suggestedText = useSelector(getSuggestedText);
  const [searchText, setSearchText] = useState('');
  const [recentSearches, setRecentSearches] = useRecentSearches();
  const suggestionTimer = useRef<ReturnType<typeof setTimeout>>(undefined);
  useEffect(() => () => clearTimeout(suggestionTimer.current), []);

  const autocompleteSearch = (text: string) => {
    clearTimeout(suggestionTimer.current);
    if (!text) return;
    const loadSuggestions = () => dispatch(searchSuggestionsStart({ searchText: text }));
    suggestionTimer.current = setTimeout(loadSuggestions, TYPING_PAUSE_MS);
  };
  const openListing = (term: string) => {
    void addRecentSearch(term);
    navigate(HOME_PATH + getSearchPathForTypedTerm(term));
  };

  // While the shopper completes or shortens a term, its suggestions stay until the new ones arrive. Those for another
  // term are hidden, because the shopper might tap one of them.
  const areSuggestionsForThisTerm =
    searchText.startsWith(suggestedText) || suggestedText.startsWith(searchText);

  return {
    searchText,
    recentSearches,
    hasSuggestions: searchText.length >= MIN_LETTERS_FOR_SUGGESTIONS && areSuggestionsForThisTerm,
    clear: () => setSearchText(''),
    /** Called whenever the text in the search field changes. */
    changeText(typed: string) {
      // An empty field doesn't accept a space.
      if (typed === ' ') return;
      const text = removeFirstSpecialCharacters(typed);
      if (typed.length >= MIN_LETTERS_FOR_SUGGESTIONS) autocompleteSearch(text);
      setSearchText(text);
    },
    submitSearch() {
      // Phone keyboards complete words and add a space.
      const term = searchText.trim();
      reportTypedTerm(term, customerPK);
      if (term) openListing(term);
    },
    searchTermClicked(chosen: ChosenTerm) {
      reportChosenTerm(chosen, searchText, customerPK);
      setSearchText(chosen.term);
      // When the shopper returns from the listing, its suggestions should be there.
      autocompleteSearch(chosen.term);
      openListing(chosen.term);
    },
    /** Copies a term to the search field, where the shopper can edit it. */
    addToSearch(term: string, from: ChosenTerm['from']) {
      setSearchText(term);
      autocompleteSearch(term);
      const eventKind = from === 'fromRecent' ? 'addFromRecentSearch' : 'addFromResultsSearch';
      void reportSearchStep({ eventLabel: 'Autofill (Up arrow)' }, eventKind);
    },
    removeFromRecentSearch(term: string) {
      void removeRecentSearch(term).then(setRecentSearches);
      void reportSearchStep({ eventLabel: 'Delete query (Cross button)' }, 'deleteRecentSearch');
    },
    clearRecentSearches() {
      void removeAllRecentSearches();
      setRecentSearches([]);
      void reportSearchStep({ eventLabel: 'Clear All Clicked' }, 'clearAllRecentSearchs');
    },
  };
}
