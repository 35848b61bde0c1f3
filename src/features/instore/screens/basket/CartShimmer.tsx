/** Skeleton of the basket, shown while it is loading. */
import { View } from 'react-native';
import { createStyles } from '@/ui/theme';
import { Skeleton } from '@/ui/views/Skeleton';

const PincodeSkeleton = () => (
  <View style={styles.block}>
    <View style={styles.spread}>
      <Skeleton width="28%" height={18} />
      <Skeleton width="48%" height={40} />
      <Skeleton width="18%" height={40} />
    </View>
    <Skeleton width="100%" height={30} />
  </View>
);

const ItemSkeleton = () => (
  <View style={[styles.block, styles.item]}>
    <Skeleton width={88} height={124} style={styles.picture} />
    <View style={styles.texts}>
      <Skeleton width="75%" height={16} />
      <View style={styles.prices}>
        <Skeleton width="10%" height={16} />
        <Skeleton width="18%" height={16} />
        <Skeleton width="21%" height={16} />
      </View>
      <Skeleton width="40%" height={16} />
      <Skeleton width="30%" height={16} />
    </View>
  </View>
);

export const CartShimmer = () => (
  <View style={styles.page} aria-busy accessibilityLabel="Loading" accessible>
    <PincodeSkeleton />
    <ItemSkeleton />
    <ItemSkeleton />
    <ItemSkeleton />
    <ItemSkeleton />
  </View>
);

const styles = createStyles(({ palette }) => ({
  page: { flex: 1, overflow: 'hidden', gap: 6, backgroundColor: palette.background.grey1 },
  block: { padding: 16, gap: 8, backgroundColor: palette.background.white },
  spread: { flexDirection: 'row', alignItems: 'center', justifyContent: 'space-between' },
  item: { flexDirection: 'row', gap: 12 },
  picture: { borderRadius: 8 },
  texts: { flex: 1, gap: 8 },
  prices: { flexDirection: 'row', gap: 5, paddingTop: 12, paddingBottom: 8 },
}));

/** Names under which the web shop uses this code. */
export { ItemSkeleton as ItemSection, PincodeSkeleton as PinCodeSection };
