import { createContext, use, useEffect, useEffectEvent } from 'react';

/** True once the shopper has seen the slot around a block. Pages may render a slot before it comes into view. */
export const SlotSeenContext = createContext(true);

/** Calls `report` when the shopper has seen the block, and again whenever `reportedContent` changes. */
export function useReportWhenSeen(reportedContent: unknown, report: () => void) {
  const isSlotSeen = use(SlotSeenContext);
  const reportLatest = useEffectEvent(report);
  useEffect(() => {
    if (isSlotSeen) reportLatest();
  }, [isSlotSeen, reportedContent]);
}
