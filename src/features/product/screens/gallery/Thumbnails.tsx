import { useEffect, useRef } from 'react';
import { Pressable, ScrollView, View } from 'react-native';
import { RemoteImage } from '@/ui/images/RemoteImage';
import { createStyles } from '@/ui/theme';
import { Icon } from '@/ui/views/Icon';
import { type GalleryPage, getPageLabel } from './galleryPages';

const CELL_WIDTH = 64;
/** Number of thumbnails that are visible without scrolling. */
const VISIBLE_COUNT = 5;
/** Number of thumbnails that stay visible before the current one when the strip is scrolled. */
const VISIBLE_BEFORE_CURRENT = 2;

interface Props {
  pages: readonly GalleryPage[];
  currentIndex: number;
  /** Called when the shopper taps a thumbnail. */
  onPageChange: (index: number) => void;
}

export function Thumbnails({ pages, currentIndex, onPageChange }: Props) {
  const strip = useRef<ScrollView>(null);
  useEffect(() => {
    const isVisibleAtStart = currentIndex < VISIBLE_COUNT;
    const firstVisibleIndex = isVisibleAtStart ? 0 : currentIndex - VISIBLE_BEFORE_CURRENT;
    strip.current?.scrollTo({ x: firstVisibleIndex * CELL_WIDTH });
  }, [currentIndex]);
  return (
    <View role="tablist">
      <ScrollView
        ref={strip}
        testID="pdp_thumbnails_scrollView"
        horizontal
        showsHorizontalScrollIndicator={false}
        style={styles.strip}
      >
        {pages.map((page, index) => (
          <Pressable
            key={index}
            role="tab"
            aria-selected={index === currentIndex}
            accessibilityLabel={getPageLabel(index, pages)}
            onPress={() => onPageChange(index)}
            style={({ pressed }) => [styles.cell, pressed && styles.pressed]}
          >
            <View style={[styles.thumbnail, index === currentIndex && styles.current]}>
              <RemoteImage
                source={page.thumbnailUrl}
                placeholderName="loading_150@2x.png"
                style={styles.image}
              />
              {page.isVideo && (
                <View style={styles.playIcon}>
                  <Icon name="play" size={16} />
                </View>
              )}
            </View>
          </Pressable>
        ))}
      </ScrollView>
    </View>
  );
}

const styles = createStyles(({ palette }) => ({
  strip: { flexGrow: 0, height: 80 },
  cell: { width: CELL_WIDTH, height: 80, alignItems: 'center', justifyContent: 'center' },
  pressed: { opacity: 0.7 },
  thumbnail: { width: 48, height: 48, borderRadius: 4, overflow: 'hidden' },
  current: { padding: 6, borderWidth: 2, borderColor: palette.text.primary },
  image: { width: '100%', height: '100%' },
  playIcon: {
    position: 'absolute',
    left: 14,
    top: 14,
    width: 20,
    height: 20,
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: 10,
    backgroundColor: '#FFFFFFCC',
  },
}));
