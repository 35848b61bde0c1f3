import { View } from 'react-native';
import { createStyles } from '@/ui/theme';
import { Spinner } from '@/ui/views/Spinner';

/** Covers a page of the web until it has begun to show. */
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
