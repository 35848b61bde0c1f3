import { View } from 'react-native';
import { createStyles } from '@/ui/theme';
import { Spinner } from '@/ui/views/Spinner';

/** Covers a web page with a spinner until the page is visible. */
export function PageLoader() {
  return (
    <View style={styles.loader}>
      <Spinner />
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
