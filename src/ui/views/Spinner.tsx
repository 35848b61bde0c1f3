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

/** Leaves out waits that are too short to speak of. */
export function PatientSpinner(props: ActivityIndicatorProps) {
  const [isLong, setLong] = useState(false);
  useEffect(() => {
    const patience = setTimeout(setLong, 300, true);
    return () => clearTimeout(patience);
  }, []);
  return isLong && <Spinner {...props} />;
}
