import { useIsFocused, usePreventRemove } from '@react-navigation/native';
import { useEffect, useState } from 'react';
import { resetApp } from '@/services/navigation/navigation';
import { useSignedIn } from '@/services/session/useSignedIn';

/** Returns true once the shopper has signed out while the page was open. */
function useHasSignedOut() {
  const isSignedIn = useSignedIn();
  const [session, setSession] = useState({ isSignedIn, hasSignedOut: false });
  if (session.isSignedIn !== isSignedIn) {
    setSession({ isSignedIn, hasSignedOut: session.hasSignedOut || !!session.isSignedIn });
  }
  return session.hasSignedOut;
}

/**
 * Takes the shopper to the home page when they leave the confirmation of an order, and never back to the checkout.
 * Returns true after a sign-out. The page must then be empty, because the next shopper on this phone mustn't see the
 * order.
 */
export function useLeaveToHomePage() {
  const isFocused = useIsFocused();
  const hasSignedOut = useHasSignedOut();
  const [isLeaving, setIsLeaving] = useState(false);
  const mustGoHome = isLeaving || (hasSignedOut && isFocused);
  usePreventRemove(!mustGoHome, () => setIsLeaving(true));
  useEffect(() => {
    if (mustGoHome) resetApp();
  }, [mustGoHome]);
  return hasSignedOut;
}
