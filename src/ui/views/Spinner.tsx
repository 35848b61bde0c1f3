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
