/** The shopper's last searches, newest first, kept on the phone. */
import { getKey, removeItem, setItem } from '@/services/storage';

const RECENT_SEARCHES = 'recentSearches';
const MOST = 5;

export const getRecentSearches = async () => (await getKey<readonly string[]>(RECENT_SEARCHES)) || [];

export async function rememberSearch(term: string) {
  if (term.length < 3) return;
  const others = (await getRecentSearches()).filter((other) => other !== term);
  await setItem(RECENT_SEARCHES, [term, ...others].slice(0, MOST));
}

/** Gives those that are left. */
export async function forgetSearch(term: string) {
  const left = (await getRecentSearches()).filter((other) => other !== term);
  await setItem(RECENT_SEARCHES, left);
  return left;
}

export const forgetAllSearches = () => removeItem(RECENT_SEARCHES);
