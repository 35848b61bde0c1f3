import { ActivityIndicator, View } from 'react-native';
import { createStyles, theme } from '@/ui/theme';

/** Covers a page of the web until it has begun to show. */
export function PageLoader() {
  return (
    <View style={styles.loader}>
      <ActivityIndicator size="large" color={theme.palette.primary.main} accessibilityLabel="Loading" />
    </View>
  );
}

const styles = createStyles(({ palette }) => ({
  loader: {
    position: 'absolute',
    inset: 0,
    alignItems: 'center',
    justifyContent: 'center',
    backgroundColor: palette.background.white,
  },
}));
