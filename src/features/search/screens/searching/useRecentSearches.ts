import { useIsFocused } from '@react-navigation/native';
import { useEffect, useState } from 'react';
import { getRecentSearches } from '@/features/search/api/recentSearches';

/**
 * Returns the recent searches, and a function that replaces them on the screen. Reads them from the storage again when
 * the shopper returns to the screen, because the shopper may have searched for something else.
 */
export function useRecentSearches() {
  const isFocused = useIsFocused();
  const [terms, setTerms] = useState<readonly string[]>([]);
  useEffect(() => {
    if (isFocused) void getRecentSearches().then(setTerms);
  }, [isFocused]);
  return [terms, setTerms] as const;
}
