import { createContext, use, useEffect, useEffectEvent } from 'react';

/** Whether the shopper has seen the slot that contains a block. Pages may render slots before they come into view. */
export const SlotSeenContext = createContext(true);

/** Calls `report` when the shopper has seen the block, and again whenever its content changes. */
export function useReportWhenSeen(content: unknown, report: () => void) {
  const isSlotSeen = use(SlotSeenContext);
  const reportLatest = useEffectEvent(report);
  useEffect(() => {
    if (isSlotSeen) reportLatest();
  }, [isSlotSeen, content]);
}
