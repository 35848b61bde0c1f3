/** Skeleton of a page with promotional content, shown while it is loading for the first time. */
import { ScrollView, View } from 'react-native';
import { createStyles } from '@/ui/theme';
import { Skeleton } from '@/ui/views/Skeleton';

const DEPARTMENTS = [1, 2, 3, 4, 5];
const DOTS = [1, 2, 3, 4, 5, 6, 7];
const TILES = [1, 2];

export const CmsPageSkeleton = () => (
  <ScrollView contentContainerStyle={styles.page} role="status" aria-label="Loading">
    <View style={styles.departments}>
      {DEPARTMENTS.map((department) => (
        <View key={department} style={styles.department}>
          <Skeleton variant="circle" width={75} height={75} />
          <Skeleton width={75} height={15} />
        </View>
      ))}
    </View>
    <Skeleton width="100%" height={50} />
    <Skeleton width="100%" height={295} style={styles.apart} />
    <View style={styles.dots}>
      {DOTS.map((dot) => (
        <Skeleton key={dot} variant="circle" width={5} height={5} />
      ))}
    </View>
    <Skeleton width="100%" height={16} style={styles.apart} />
    <Skeleton width="100%" height={100} style={styles.apart} />
    <Skeleton width="100%" height={40} style={styles.apart} />
    <View style={styles.tiles}>
      {TILES.map((tile) => (
        <Skeleton key={tile} width="48%" height={200} />
      ))}
    </View>
  </ScrollView>
);

const styles = createStyles(() => ({
  page: { padding: 8 },
  departments: { flexDirection: 'row', gap: 8, paddingBottom: 16, overflow: 'hidden' },
  department: { gap: 8 },
  apart: { marginTop: 8 },
  dots: { flexDirection: 'row', justifyContent: 'center', gap: 4, paddingVertical: 12 },
  tiles: { flexDirection: 'row', justifyContent: 'space-evenly', paddingTop: 8 },
}));

/** Names under which the web shop uses this code. */
export { CmsPageSkeleton as Loader };
