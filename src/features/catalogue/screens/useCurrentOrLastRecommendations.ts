import { useState } from 'react';
import { useSelector } from 'react-redux';
import { getUserInfo } from '@/services/session/user';
import type { RecommendationsResponse } from '../state/recommendations';

/**
 * Returns a page's recommendations. While the store has none, returns the last ones. All pages keep their
 * recommendations in the same slice, and each request empties it. Without the last ones, a page's products would
 * disappear whenever another page loads its own.
 */
export function useCurrentOrLastRecommendations(current?: RecommendationsResponse) {
  const { customerPK } = useSelector(getUserInfo);
  const [last, setLast] = useState({ recommendations: current, customerPK });
  const isSameShopper = last.customerPK === customerPK;
  const wasGuest = !last.customerPK;
  // A guest who signs in still sees the same products. After a sign-out, they are hidden from the next shopper.
  const canShowLast = isSameShopper || wasGuest;
  const recommendations = current ?? (canShowLast ? last.recommendations : undefined);
  const isChanged = recommendations !== last.recommendations || !isSameShopper;
  if (isChanged) setLast({ recommendations, customerPK });
  return recommendations;
}
