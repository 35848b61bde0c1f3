/** The shopper's last searches, newest first, kept on the phone. */
import { getKey, removeItem, setItem } from '@/services/storage';

const STORAGE_KEY = 'recentSearches';
const MAX_RECENT_SEARCHES = 5;

export const getRecentSearches = async () => (await getKey<readonly string[]>(STORAGE_KEY)) || [];

export async function rememberSearch(term: string) {
  if (term.length < 3) return;
  const others = (await getRecentSearches()).filter((other) => other !== term);
  await setItem(STORAGE_KEY, [term, ...others].slice(0, MAX_RECENT_SEARCHES));
}

/** Gives those that are left. */
export async function removeRecentSearch(term: string) {
  const left = (await getRecentSearches()).filter((other) => other !== term);
  await setItem(STORAGE_KEY, left);
  return left;
}

export const removeAllRecentSearches = () => removeItem(STORAGE_KEY);
