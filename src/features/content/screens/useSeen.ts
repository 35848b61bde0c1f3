import { createContext, use, useEffect, useEffectEvent } from 'react';

/** Whether the shopper has seen the block's place. A page may draw its blocks before. */
export const PlaceSeen = createContext(true);

/** Runs once the shopper has seen what the block shows, and again when it shows something else. */
export function useSeen(shown: unknown, report: () => void) {
  const isPlaceSeen = use(PlaceSeen);
  const tell = useEffectEvent(report);
  useEffect(() => {
    if (isPlaceSeen) tell();
  }, [isPlaceSeen, shown]);
}
