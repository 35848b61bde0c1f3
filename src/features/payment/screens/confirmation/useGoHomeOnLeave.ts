import { useIsFocused, usePreventRemove } from '@react-navigation/native';
import { useEffect, useState } from 'react';
import { resetApp } from '@/services/navigation/navigation';
import { useIsSignedIn } from '@/services/session/useIsSignedIn';

/** Returns true if the shopper has signed out since the page was opened, even if they have signed in again. */
function useHasSignedOut() {
  const isSignedIn = useIsSignedIn();
  const [wasSignedIn, setWasSignedIn] = useState(isSignedIn);
  const [hasSignedOut, setHasSignedOut] = useState(false);
  if (isSignedIn !== wasSignedIn) {
    setWasSignedIn(isSignedIn);
    if (wasSignedIn) setHasSignedOut(true);
  }
  return hasSignedOut;
}

/**
 * Takes the shopper to the home page instead of the checkout when they leave the confirmation of an order. After a
 * sign-out, `hasSignedOut` is true. The page must then be empty, because the next shopper on this phone mustn't see the
 * order.
 */
export function useGoHomeOnLeave() {
  const isFocused = useIsFocused();
  const hasSignedOut = useHasSignedOut();
  const [isLeaving, setIsLeaving] = useState(false);
  const mustGoHome = isLeaving || (hasSignedOut && isFocused);
  usePreventRemove(!mustGoHome, () => setIsLeaving(true));
  useEffect(() => {
    if (mustGoHome) resetApp();
  }, [mustGoHome]);
  return { hasSignedOut };
}
