import { Text, View } from 'react-native';
import { createStyles } from '@/ui/theme';
import type { GalleryPage } from './galleryPages';

/** The sign behind it keeps phones from drawing it as a coloured picture. */
const FILM = '▶\uFE0E';

/** One mark for each page, along the lower edge of the gallery. */
export function Marks({ pages, index }: { pages: readonly GalleryPage[]; index: number }) {
  const hasVideo = pages.some(({ film }) => film !== undefined);
  return (
    <View style={styles.band}>
      <View style={styles.side}>
        {hasVideo && (
          <Text style={[styles.ground, styles.note]} numberOfLines={1}>
            {FILM} Video available
          </Text>
        )}
      </View>
      {(pages.length > 1 || hasVideo) && (
        <View style={[styles.ground, styles.marks]} aria-hidden>
          {pages.map(({ film }, at) => (
            <Text
              key={at}
              style={[film === undefined ? styles.dot : styles.film, at === index && styles.current]}
            >
              {film === undefined ? '•' : FILM}
            </Text>
          ))}
        </View>
      )}
      <View style={styles.side} />
    </View>
  );
}

const styles = createStyles(({ typography }) => ({
  band: {
    position: 'absolute',
    left: 8,
    right: 8,
    bottom: 4,
    height: 30,
    flexDirection: 'row',
    alignItems: 'center',
    gap: 8,
    pointerEvents: 'none',
  },
  side: { flex: 1, flexDirection: 'row' },
  /** Stands out from any picture. */
  ground: {
    flexShrink: 1,
    height: 20,
    paddingHorizontal: 8,
    borderRadius: 10,
    overflow: 'hidden',
    backgroundColor: '#000000A6',
  },
  note: { fontFamily: typography.fontFamilyMedium, fontSize: 11, lineHeight: 20, color: '#FFFFFF' },
  marks: { flexDirection: 'row', gap: 4 },
  dot: { fontSize: 18, lineHeight: 23, color: '#9B9B9B' },
  film: { fontSize: 10, lineHeight: 20, color: '#9B9B9B' },
  current: { color: '#FFFFFF' },
}));
