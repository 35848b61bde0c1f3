import { useIsFocused } from '@react-navigation/native';
import { useEffect, useEffectEvent } from 'react';
import { useSelector } from 'react-redux';
import { getUserInfo } from '@/services/session/user';

/** Runs whenever the widget's screen comes to the front, and when another shopper signs in while it is there. */
export function useVisit(visit: (uid?: string) => void) {
  const isFocused = useIsFocused();
  const { uid } = useSelector(getUserInfo);
  const run = useEffectEvent(visit);
  useEffect(() => {
    if (isFocused) run(uid);
  }, [isFocused, uid]);
}
