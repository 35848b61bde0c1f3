import { View } from 'react-native';
import { BUILD_CONCEPT } from '@/config/build';
import { createStyles } from '@/ui/theme';
import { brandTint } from '@/ui/theme/brand';
import { Skeleton } from '@/ui/views/Skeleton';

/**
 * Width divided by height of most product images in this shop. The product's own format is unknown until it has loaded.
 */
const aspectRatio = ['auralis', 'torvo'].includes(BUILD_CONCEPT) ? 0.74 : 1;

/** Placeholder while the product page loads. It has the same layout as the page, so that nothing jumps afterwards. */
export const ProductSkeleton = () => (
  <View style={styles.page} aria-busy accessibilityLabel="Loading">
    <View style={styles.location} />
    <Skeleton width="100%" style={styles.image} />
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
  image: { height: 'auto', aspectRatio, borderRadius: 0 },
  lines: { paddingVertical: 20, paddingHorizontal: 16, gap: 16 },
}));
