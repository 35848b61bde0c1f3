import { useState } from 'react';
import { Animated, View } from 'react-native';
import { getCache, hasCache, setCache } from '@/ui/images/knownSizes';
import { RemoteImage } from '@/ui/images/RemoteImage';
import { createStyles } from '@/ui/theme';
import { getHiddenProps } from '@/ui/views/Overlay';
import { GalleryFilm } from './GalleryFilm';
import { type GalleryPage, placeOf } from './galleryPages';
import { fitted } from './photoMotion';
import { usePhotoTouch } from './usePhotoTouch';

interface PhotographProps {
  page: GalleryPage;
  label: string;
  testID: string;
}

/** Above what the shopper has seen of it already, which stands alone until the large picture has come. */
const Photograph = ({ page: { zoom, picture, thumbnail }, label, testID }: PhotographProps) => (
  <>
    <RemoteImage
      source={hasCache(picture) ? picture : thumbnail}
      imageLoader="loading_150@2x.png"
      fit="contain"
      style={styles.picture}
    />
    <RemoteImage
      testID={testID}
      alt={label}
      source={zoom}
      fit="contain"
      isEnlarged
      onLoad={(size) => setCache(zoom, size)}
      style={styles.picture}
    />
  </>
);

/** So many pages on each side of the one on show are drawn. */
const NEAR = 2;

interface Props {
  pages: readonly GalleryPage[];
  index: number;
  onTurn: (index: number) => void;
}

export function ZoomPages({ pages, index, onTurn }: Props) {
  const [frame, setFrame] = useState({ width: 0, height: 0 });
  const { shown, touch } = usePhotoTouch({
    index,
    count: pages.length,
    frame,
    photoSize() {
      const { film, zoom = '', picture = '' } = pages[index] ?? {};
      return film === undefined ? fitted(getCache(zoom) ?? getCache(picture) ?? frame, frame) : undefined;
    },
    onTurn,
  });
  const { page, scale, x: translateX, y: translateY } = shown;
  const enlarged = { transform: [{ translateX }, { translateY }, { scale }] };
  return (
    <View
      style={[styles.frame, untouchedByBrowser]}
      onLayout={({ nativeEvent }) => setFrame(nativeEvent.layout)}
      {...touch}
    >
      <Animated.View
        style={[styles.pages, { transform: [{ translateX: Animated.multiply(page, -frame.width) }] }]}
      >
        {pages.map((one, at) => {
          const isShown = at === index;
          const testID = `pdp_images_image_${at}`;
          return (
            <View
              key={at}
              testID={testID}
              style={[styles.page, { width: frame.width }]}
              {...getHiddenProps(!isShown)}
            >
              {Math.abs(at - index) > NEAR ? null : one.film !== undefined ? (
                <GalleryFilm page={one} isShown={isShown} testID="pdp_zoom_images_list_video" />
              ) : (
                <Animated.View style={[styles.photograph, isShown && enlarged]}>
                  <Photograph page={one} label={placeOf(at, pages)} testID={testID} />
                </Animated.View>
              )}
            </View>
          );
        })}
      </Animated.View>
    </View>
  );
}

/** Two fingers would enlarge the whole page there. */
const untouchedByBrowser: object = { touchAction: 'none' };

const styles = createStyles(() => ({
  frame: { flex: 1, overflow: 'hidden', userSelect: 'none' },
  pages: { flex: 1, flexDirection: 'row' },
  page: { justifyContent: 'center', overflow: 'hidden' },
  photograph: { flex: 1, pointerEvents: 'none' },
  picture: { position: 'absolute', width: '100%', height: '100%' },
}));
