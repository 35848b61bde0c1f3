import { useIsFocused } from '@react-navigation/native';
import { useEffect, useState } from 'react';
import { getRecentSearches } from '@/features/search/api/recentSearches';

/** Read anew at every return to the screen: by then there may be another. */
export function useRecentSearches() {
  const isFocused = useIsFocused();
  const [terms, setTerms] = useState<readonly string[]>([]);
  useEffect(() => {
    if (isFocused) void getRecentSearches().then(setTerms);
  }, [isFocused]);
  return [terms, setTerms] as const;
}
