import { useState } from 'react';
import { useSelector } from 'react-redux';
import { getUserInfo } from '@/services/session/user';
import type { RecommendationsAnswer } from '../state/recommendations';

/**
 * What a page is recommended, until other answers come: all pages share one place in the store, and one that asks
 * empties it. Another shopper never sees what was kept.
 */
export function useLastAnswer(answer?: RecommendationsAnswer) {
  const { customerPK } = useSelector(getUserInfo);
  const [last, setLast] = useState({ answer, customerPK });
  if (answer && answer !== last.answer) setLast({ answer, customerPK });
  return answer ?? (last.customerPK === customerPK ? last.answer : undefined);
}
