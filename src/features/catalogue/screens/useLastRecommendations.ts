import { useState } from 'react';
import { useSelector } from 'react-redux';
import { getUserInfo } from '@/services/session/user';
import type { RecommendationsResponse } from '../state/recommendations';

/**
 * Returns the recommendations of a page, or the last ones while the store has none. All pages share one slice, and each
 * request clears it, so the products would disappear while another page loads its own.
 * A guest who signs in keeps seeing the last ones. Those of a signed-in shopper are hidden from the next shopper.
 */
export function useLastRecommendations(current?: RecommendationsResponse) {
  const { customerPK } = useSelector(getUserInfo);
  const [last, setLast] = useState({ recommendations: current, customerPK });
  const wereForGuest = !last.customerPK;
  const mayShowLast = wereForGuest || last.customerPK === customerPK;
  const recommendations = current ?? (mayShowLast ? last.recommendations : undefined);
  const hasChanged = recommendations !== last.recommendations || customerPK !== last.customerPK;
  if (hasChanged) setLast({ recommendations, customerPK });
  return recommendations;
}
