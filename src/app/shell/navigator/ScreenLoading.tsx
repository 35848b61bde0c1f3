import { useEffect, useState } from 'react';
import { ActivityIndicator, View } from 'react-native';
import { createStyles, theme } from '@/ui/theme';

/** Stands while a screen's code is on its way, which is rarely long enough to say so. */
export function ScreenLoading() {
  const [isSlow, setSlow] = useState(false);
  useEffect(() => {
    const timer = setTimeout(setSlow, 300, true);
    return () => clearTimeout(timer);
  }, []);
  return (
    <View style={styles.screen}>
      {isSlow && (
        <ActivityIndicator size="large" color={theme.palette.primary.main} accessibilityLabel="Loading" />
      )}
    </View>
  );
}

const styles = createStyles(({ palette }) => ({
  screen: {
    flex: 1,
    alignItems: 'center',
    justifyContent: 'center',
    backgroundColor: palette.background.white,
  },
}));
