import { useEffect, useRef } from 'react';

/** How long an answer stands before the next code is taken, and how long a code is away before it is taken again. */
const REPEAT_DELAY_MS = 2000;

/** The camera tells what lies before it many times a second; a code that stays there counts once. */
export function useNewBarcodes(isFilming: boolean, isSearching: boolean, onCode: (code: string) => void) {
  const lastSeen = useRef(new Map<string, number>());
  const answeredAt = useRef(0);

  useEffect(() => {
    if (!isSearching) return;
    return () => {
      answeredAt.current = Date.now();
    };
  }, [isSearching]);

  // Back from a product, the phone still points at its tag.
  useEffect(() => {
    if (!isFilming) return;
    for (const code of lastSeen.current.keys()) lastSeen.current.set(code, Date.now());
  }, [isFilming]);

  return {
    see(code: string) {
      const now = Date.now();
      const isNew = now - (lastSeen.current.get(code) ?? 0) >= REPEAT_DELAY_MS;
      if (isNew && (isSearching || now - answeredAt.current < REPEAT_DELAY_MS)) return;
      lastSeen.current.set(code, now);
      if (isNew) onCode(code);
    },
    forget() {
      lastSeen.current.clear();
      answeredAt.current = 0;
    },
  };
}
