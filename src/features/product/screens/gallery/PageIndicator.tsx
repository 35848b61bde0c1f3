import { Text, View } from 'react-native';
import { createStyles } from '@/ui/theme';
import type { GalleryPage } from './galleryPages';

/** Play symbol. The character after it keeps phones from showing it as a coloured emoji. */
const VIDEO_SYMBOL = '▶\uFE0E';

interface Props {
  pages: readonly GalleryPage[];
  currentIndex: number;
}

/** Shows a dot for each image and a play symbol for each video at the bottom of the gallery. */
export function PageIndicator({ pages, currentIndex }: Props) {
  const hasVideo = pages.some(({ isVideo }) => isVideo);
  return (
    <View style={styles.band}>
      <View style={styles.side}>
        {hasVideo && (
          <Text style={[styles.background, styles.text]} numberOfLines={1}>
            {VIDEO_SYMBOL} Video available
          </Text>
        )}
      </View>
      {(pages.length > 1 || hasVideo) && (
        <View style={[styles.background, styles.symbols]} aria-hidden>
          {pages.map(({ isVideo }, index) => (
            <Text
              key={index}
              style={[isVideo ? styles.videoSymbol : styles.dot, index === currentIndex && styles.current]}
            >
              {isVideo ? VIDEO_SYMBOL : '•'}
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
  /** Dark background that makes the symbols readable on any image. */
  background: {
    flexShrink: 1,
    height: 20,
    paddingHorizontal: 8,
    borderRadius: 10,
    overflow: 'hidden',
    backgroundColor: '#000000A6',
  },
  text: { fontFamily: typography.fontFamilyMedium, fontSize: 11, lineHeight: 20, color: '#FFFFFF' },
  symbols: { flexDirection: 'row', gap: 4 },
  dot: { fontSize: 18, lineHeight: 23, color: '#9B9B9B' },
  videoSymbol: { fontSize: 10, lineHeight: 20, color: '#9B9B9B' },
  current: { color: '#FFFFFF' },
}));
