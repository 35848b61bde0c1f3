import { useIsFocused, usePreventRemove } from '@react-navigation/native';
import { useEffect, useState } from 'react';
import { resetApp } from '@/services/navigation/navigation';
import { useSignedIn } from '@/services/session/useSignedIn';

/** True once the shopper has signed out: the next one must not see the order. */
function useHasSignedOut() {
  const isSignedIn = useSignedIn();
  const [last, setLast] = useState({ isSignedIn, hasSignedOut: false });
  if (last.isSignedIn !== isSignedIn) {
    setLast({ isSignedIn, hasSignedOut: last.hasSignedOut || !!last.isSignedIn });
  }
  return last.hasSignedOut;
}

/** Whatever would take the page away leads home, never back to the checkout. True: there is nothing left to show. */
export function useWayHome() {
  const isFocused = useIsFocused();
  const hasSignedOut = useHasSignedOut();
  const [isLeaving, setLeaving] = useState(false);
  const goesHome = isLeaving || (hasSignedOut && isFocused);
  usePreventRemove(!goesHome, () => setLeaving(true));
  useEffect(() => {
    if (goesHome) resetApp();
  }, [goesHome]);
  return hasSignedOut;
}
