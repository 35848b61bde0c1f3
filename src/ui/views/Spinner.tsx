import { useEffect, useState } from 'react';
import { ActivityIndicator, type ActivityIndicatorProps } from 'react-native';
import { theme } from '../theme';

/** Loading spinner that screen readers announce. */
export const Spinner = (props: ActivityIndicatorProps) => (
  <ActivityIndicator
    size="large"
    color={theme.palette.primary.main}
    accessibilityLabel="Loading"
    {...props}
  />
);

const LONG_WAIT_MS = 300;

/** Returns true when the shopper has been waiting for a while. Before that, a spinner would only flicker. */
export function useIsLongWait(isWaiting: boolean) {
  const [isLong, setLong] = useState(false);
  useEffect(() => {
    if (!isWaiting) return;
    const timer = setTimeout(() => setLong(true), LONG_WAIT_MS);
    return () => {
      clearTimeout(timer);
      setLong(false);
    };
  }, [isWaiting]);
  return isWaiting && isLong;
}

/** Spinner that appears only after a short delay, so that it doesn't flicker. */
export const DelayedSpinner = (props: ActivityIndicatorProps) =>
  useIsLongWait(true) && <Spinner {...props} />;
