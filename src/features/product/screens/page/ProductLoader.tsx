import { useWindowDimensions, View } from 'react-native';
import { createStyles } from '@/ui/theme';
import { Skeleton } from '@/ui/views/Skeleton';

/** The first sight of the page before anything of it is there. */
export function ProductLoader() {
  const { width } = useWindowDimensions();
  return (
    <View style={styles.page} aria-busy accessibilityLabel="Loading">
      <Skeleton width="100%" height={width} />
      <View style={styles.lines}>
        <Skeleton width="80%" height={20} />
        <Skeleton width="40%" height={16} />
        <Skeleton width="100%" height={56} />
        <Skeleton width="100%" height={56} />
      </View>
    </View>
  );
}

const styles = createStyles(({ palette }) => ({
  page: { flex: 1, backgroundColor: palette.background.white },
  lines: { padding: 16, gap: 16 },
}));
