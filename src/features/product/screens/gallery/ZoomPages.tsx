import { Image } from 'expo-image';
import { useState } from 'react';
import { Animated, StyleSheet, View } from 'react-native';
import { reachable } from '@/platform/hosts';
import { loadingPicture } from '@/ui/pictures/AutoSizeImage';
import { getCache, setCache } from '@/ui/pictures/knownSizes';
import { createStyles } from '@/ui/theme';
import { hidden } from '@/ui/views/Layer';
import { GalleryFilm } from './GalleryFilm';
import { type GalleryPage, placeOf } from './galleryPages';
import { fitted } from './photoMotion';
import { usePhotoTouch } from './usePhotoTouch';

interface PhotographProps {
  page: GalleryPage;
  label: string;
  testID: string;
}

/** The picture that the shopper has seen already stands until the large one has come, or in its place. */
function Photograph({ page: { zoom, picture }, label, testID }: PhotographProps) {
  const [failed, setFailed] = useState(0);
  const sources = [reachable(zoom), reachable(picture), loadingPicture];
  return (
    <Image
      testID={testID}
      accessibilityLabel={label}
      source={sources[failed]}
      placeholder={reachable(picture)}
      placeholderContentFit="contain"
      contentFit="contain"
      // Otherwise it would come no larger than its frame, and blur when it grows.
      allowDownscaling={false}
      onLoad={({ source: { width, height } }) => setCache(zoom, { width, height })}
      onError={() => setFailed(Math.min(failed + 1, sources.length - 1))}
      style={StyleSheet.absoluteFill}
    />
  );
}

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
      const { film, zoom = '' } = pages[index] ?? {};
      return film === undefined ? fitted(getCache(zoom) ?? frame, frame) : undefined;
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
              {...hidden(!isShown)}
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
}));
