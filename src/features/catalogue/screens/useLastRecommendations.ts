import { useState } from 'react';
import { useSelector } from 'react-redux';
import { getUserInfo } from '@/services/session/user';
import type { RecommendationsResponse } from '../state/recommendations';

/**
 * Returns a page's recommendations, and keeps returning them while the store has none. All pages share one slice, which
 * each request empties, so the products would otherwise disappear while another page loads its recommendations.
 *
 * A guest who signs in also keeps seeing the same products. When a signed-in shopper signs out, their products are
 * hidden from the next shopper.
 */
export function useLastRecommendations(current?: RecommendationsResponse) {
  const { customerPK } = useSelector(getUserInfo);
  const [last, setLast] = useState({ recommendations: current, customerPK });
  const isSameShopper = last.customerPK === customerPK;
  const wasGuest = !last.customerPK;
  const visibleLast = isSameShopper || wasGuest ? last.recommendations : undefined;
  const recommendations = current ?? visibleLast;
  // Stores the recommendations for the time when `current` is undefined.
  if (recommendations !== last.recommendations || !isSameShopper) setLast({ recommendations, customerPK });
  return recommendations;
}
