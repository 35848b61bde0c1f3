import { View } from 'react-native';
import { createStyles } from '@/ui/theme';
import { DelayedSpinner } from '@/ui/views/Spinner';

/** Shown while the code of a screen is loading. */
export const ScreenLoading = () => (
  <View style={styles.screen}>
    <DelayedSpinner />
  </View>
);

const styles = createStyles(({ palette }) => ({
  screen: {
    flex: 1,
    alignItems: 'center',
    justifyContent: 'center',
    backgroundColor: palette.background.white,
  },
}));
