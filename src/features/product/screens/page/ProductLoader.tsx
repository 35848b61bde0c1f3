import { View } from 'react-native';
import { BUILD_CONCEPT } from '@/config/build';
import { createStyles } from '@/ui/theme';
import { brandTint } from '@/ui/theme/brand';
import { Skeleton } from '@/ui/views/Skeleton';

/** Only the product itself tells how tall its pictures are. Until then, as most of its shop. */
const aspectRatio = ['auralis', 'torvo'].includes(BUILD_CONCEPT) ? 0.74 : 1;

/** The first sight of the page before anything of it is there. All that comes finds its place. */
export const ProductLoader = () => (
  <View style={styles.page} aria-busy accessibilityLabel="Loading">
    <View style={styles.location} />
    <Skeleton width="100%" style={styles.picture} />
    <View style={styles.lines}>
      <Skeleton width="60%" height={20} />
      <Skeleton width="40%" height={16} />
      <Skeleton width="100%" height={56} />
      <Skeleton width="100%" height={56} />
    </View>
  </View>
);

const styles = createStyles(({ palette }) => ({
  page: { flex: 1, overflow: 'hidden', backgroundColor: palette.background.white },
  location: { height: 48, backgroundColor: brandTint },
  picture: { height: 'auto', aspectRatio, borderRadius: 0 },
  lines: { paddingVertical: 20, paddingHorizontal: 16, gap: 16 },
}));
