import { useIsFocused, usePreventRemove } from '@react-navigation/native';
import { useEffect, useState } from 'react';
import { openOnlyHomePage } from '@/services/navigation/navigation';
import { useIsSignedIn } from '@/services/session/useIsSignedIn';

/** Returns true if the shopper has signed out since the page was opened, even if they have signed in again. */
export function useHasSignedOut() {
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
 * Takes the shopper to the home page instead of the checkout when they leave the confirmation of an order, or when they
 * have signed out.
 */
export function useGoHomeOnLeave(hasSignedOut: boolean) {
  const isFocused = useIsFocused();
  const [isLeaving, setIsLeaving] = useState(false);
  // If the shopper has signed out on a page above this one, wait until they come back. `openOnlyHomePage` would close
  // that page.
  const mustGoHome = isLeaving || (hasSignedOut && isFocused);
  // Prevents the step back to the checkout, and opens the home page instead. `openOnlyHomePage` also removes this page,
  // so it must no longer be prevented then.
  usePreventRemove(!mustGoHome, () => setIsLeaving(true));
  useEffect(() => {
    if (mustGoHome) openOnlyHomePage();
  }, [mustGoHome]);
}
