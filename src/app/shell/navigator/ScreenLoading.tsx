import { useEffect, useState } from 'react';
import { View } from 'react-native';
import { createStyles } from '@/ui/theme';
import { Spinner } from '@/ui/views/Spinner';

/** Stands while a screen's code is on its way, which is rarely long enough to say so. */
export function ScreenLoading() {
  const [isSlow, setSlow] = useState(false);
  useEffect(() => {
    const timer = setTimeout(setSlow, 300, true);
    return () => clearTimeout(timer);
  }, []);
  return <View style={styles.screen}>{isSlow && <Spinner />}</View>;
}

const styles = createStyles(({ palette }) => ({
  screen: {
    flex: 1,
    alignItems: 'center',
    justifyContent: 'center',
    backgroundColor: palette.background.white,
  },
}));
