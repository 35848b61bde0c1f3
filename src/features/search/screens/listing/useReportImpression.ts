import { useIsFocused } from '@react-navigation/native';
import { useEffect, useState } from 'react';
import { AppState } from 'react-native';
import { reportSeenProducts, reportSeenProductsInBackground } from '@/services/reports/shoppingEvents';
import { getLoyaltyMemberId } from '@/services/session/loyaltyMember';

const BATCH_SIZE = 10;

/** Collects the products that the shopper sees, and reports them in batches. */
function createImpressionQueue() {
  const reportedIds = new Set<string>();
  let queue: object[] = [];
  return {
    add(item: { item_id?: string }) {
      if (!item.item_id || reportedIds.has(item.item_id)) return;
      reportedIds.add(item.item_id);
      // A full batch is sent when the next product comes into view. `reportSeenProducts` adds the member's id.
      if (queue.length === BATCH_SIZE) {
        void reportSeenProducts(queue);
        queue = [];
      }
      queue.push(item);
    },
    flush(memberId: string) {
      if (queue.length) reportSeenProductsInBackground(queue, memberId);
      queue = [];
    },
    forgetReported: () => reportedIds.clear(),
  };
}

/**
 * Returns a function that reports to analytics which products the shopper sees. Each product of the listing is reported
 * once, in groups of ten. The last group follows when the shopper leaves the listing or the app.
 */
export function useReportImpression(listingPath?: string) {
  const [impressions] = useState(createImpressionQueue);
  const isFocused = useIsFocused();
  useEffect(() => {
    if (!isFocused) return;
    // The member's id is read now, because there is no time for it when the app goes to the background.
    let memberId = '';
    void getLoyaltyMemberId().then((id) => {
      memberId = id;
    });
    const flush = () => impressions.flush(memberId);
    const listener = AppState.addEventListener('change', (state) => state !== 'active' && flush());
    return () => {
      listener.remove();
      flush();
    };
  }, [isFocused, listingPath, impressions]);
  // When another listing opens, the reported products are forgotten, because they are reported again there.
  useEffect(() => () => impressions.forgetReported(), [listingPath, impressions]);
  return impressions.add;
}
