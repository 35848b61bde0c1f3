import { useIsFocused } from '@react-navigation/native';
import { useEffect, useState } from 'react';
import { AppState } from 'react-native';
import { productImpressionTracker, productImpressionTrackerBackground } from '@/services/reports/shopping';
import { getLoyaltyMemberId } from '@/services/session/loyaltyMember';

const BATCH_SIZE = 10;

function createImpressionQueue() {
  const seen = new Set<string>();
  let waiting: object[] = [];
  return {
    add(item: { item_id?: string }) {
      if (!item.item_id || seen.has(item.item_id)) return;
      seen.add(item.item_id);
      if (waiting.length === BATCH_SIZE) {
        void productImpressionTracker(waiting);
        waiting = [];
      }
      waiting.push(item);
    },
    flush(memberId: string) {
      if (waiting.length) productImpressionTrackerBackground(waiting, memberId);
      waiting = [];
    },
    forget: () => seen.clear(),
  };
}

/** Reports each product of a listing once, ten at a time, and the rest when the shopper turns to something else. */
export function useImpressions(listing?: string) {
  const [impressions] = useState(createImpressionQueue);
  const isFocused = useIsFocused();
  useEffect(() => {
    if (!isFocused) return;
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
  }, [isFocused, listing, impressions]);
  // Another listing shows its products anew.
  useEffect(() => impressions.forget, [listing, impressions]);
  return impressions.add;
}
