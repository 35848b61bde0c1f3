/** The shopper's recent searches, newest first. They are stored on the phone. */
import { readStoredValue, removeStoredValue, storeRecord } from '@/services/storage';

const STORAGE_KEY = 'recentSearches';
const MAX_RECENT_SEARCHES = 5;
/** Terms with fewer letters aren't stored. */
const MIN_TERM_LENGTH = 3;

export const getRecentSearches = async () => (await readStoredValue<readonly string[]>(STORAGE_KEY)) || [];

export async function addRecentSearch(term: string) {
  if (term.length < MIN_TERM_LENGTH) return;
  const others = (await getRecentSearches()).filter((other) => other !== term);
  await storeRecord(STORAGE_KEY, [term, ...others].slice(0, MAX_RECENT_SEARCHES));
}

/** Removes the term and returns the remaining searches. */
export async function removeRecentSearch(term: string) {
  const remaining = (await getRecentSearches()).filter((other) => other !== term);
  await storeRecord(STORAGE_KEY, remaining);
  return remaining;
}

export const removeAllRecentSearches = () => removeStoredValue(STORAGE_KEY);
