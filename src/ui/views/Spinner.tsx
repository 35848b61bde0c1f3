import { useEffect, useState } from 'react';
import { ActivityIndicator, type ActivityIndicatorProps } from 'react-native';
import { theme } from '../theme';

/** Says by itself that something is on its way. */
export const Spinner = (props: ActivityIndicatorProps) => (
  <ActivityIndicator
    size="large"
    color={theme.palette.primary.main}
    accessibilityLabel="Loading"
    {...props}
  />
);

/** True once somebody has waited so long that it must be spoken of. */
export function useLongWait(isWaiting: boolean) {
  const [isLong, setLong] = useState(false);
  useEffect(() => {
    if (!isWaiting) return;
    const patience = setTimeout(setLong, 300, true);
    return () => {
      clearTimeout(patience);
      setLong(false);
    };
  }, [isWaiting]);
  return isWaiting && isLong;
}

export const DelayedSpinner = (props: ActivityIndicatorProps) => useLongWait(true) && <Spinner {...props} />;
