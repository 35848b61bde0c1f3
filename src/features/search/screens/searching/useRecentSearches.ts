import { useIsFocused } from '@react-navigation/native';
import { useEffect, useState } from 'react';
import { getRecentSearches } from '@/features/search/api/recentSearches';

/**
 * Returns the recent searches, and a function that replaces them on the screen. They are read again whenever the
 * shopper returns to the screen, because there may be a new one.
 */
export function useRecentSearches() {
  const isFocused = useIsFocused();
  const [terms, setTerms] = useState<readonly string[]>([]);
  useEffect(() => {
    if (isFocused) void getRecentSearches().then(setTerms);
  }, [isFocused]);
  return [terms, setTerms] as const;
}
