import { useState } from 'react';
import { useSelector } from 'react-redux';
import { getUserInfo } from '@/services/session/user';
import type { RecommendationsAnswer } from '../state/recommendations';

/**
 * What a page is recommended, until other answers come: all pages share one place in the store, and one that asks
 * empties it. A guest who signs in keeps theirs; after a member, nobody sees what was kept.
 */
export function useLastAnswer(answer?: RecommendationsAnswer) {
  const { customerPK } = useSelector(getUserInfo);
  const [last, setLast] = useState({ answer, customerPK });
  const isTheirs = !last.customerPK || last.customerPK === customerPK;
  const shown = answer ?? (isTheirs ? last.answer : undefined);
  if (shown !== last.answer || customerPK !== last.customerPK) setLast({ answer: shown, customerPK });
  return shown;
}
