import { useState } from 'react';
import { Animated, View } from 'react-native';
import { getLoadedImageSize, saveLoadedImageSize, wasImageLoaded } from '@/ui/images/imageSizeCache';
import { RemoteImage } from '@/ui/images/RemoteImage';
import { createStyles } from '@/ui/theme';
import { getHiddenProps } from '@/ui/views/Overlay';
import { GalleryVideo } from './GalleryVideo';
import { type GalleryPage, getPageLabel } from './galleryPages';
import { useZoomGestures } from './useZoomGestures';
import { fitIntoFrame } from './zoomTransform';

interface ZoomedImageProps {
  page: GalleryPage;
  label: string;
  testID: string;
}

/**
 * Shows the large image. Until it has loaded, a smaller version stays visible behind it: the image of the gallery if it
 * is already loaded, otherwise the thumbnail.
 */
const ZoomedImage = ({ page, label, testID }: ZoomedImageProps) => (
  <>
    <RemoteImage
      source={wasImageLoaded(page.imageUrl) ? page.imageUrl : page.thumbnailUrl}
      placeholderName="loading_150@2x.png"
      fit="contain"
      style={styles.image}
    />
    <RemoteImage
      testID={testID}
      alt={label}
      source={page.zoomImageUrl}
      fit="contain"
      isEnlarged
      // The size limits how far the shopper can move the enlarged image.
      onLoad={(size) => saveLoadedImageSize(page.zoomImageUrl, size)}
      style={styles.image}
    />
  </>
);

/** Number of pages that are rendered on each side of the current one. */
const RENDERED_NEIGHBOURS = 2;

interface Props {
  pages: readonly GalleryPage[];
  currentIndex: number;
  /** Called when the shopper has swiped to another page. */
  onPageChange: (index: number) => void;
}

/** Shows the images and videos in full size. The shopper can swipe through them and enlarge the images. */
export function ZoomPages({ pages, currentIndex, onPageChange }: Props) {
  const [frameSize, setFrameSize] = useState({ width: 0, height: 0 });
  const { animated, touchHandlers } = useZoomGestures({
    currentIndex,
    pageCount: pages.length,
    frameSize,
    getImageSize() {
      const { isVideo, zoomImageUrl = '', imageUrl = '' } = pages[currentIndex] ?? {};
      if (isVideo) return undefined;
      const loadedSize = getLoadedImageSize(zoomImageUrl) ?? getLoadedImageSize(imageUrl);
      return fitIntoFrame(loadedSize ?? frameSize, frameSize);
    },
    onPageChange,
  });
  const { page: scrolledPage, scale, x: translateX, y: translateY } = animated;
  const zoomStyle = { transform: [{ translateX }, { translateY }, { scale }] };
  const pagesOffset = Animated.multiply(scrolledPage, -frameSize.width);

  const renderPage = (page: GalleryPage, pageIndex: number) => {
    if (Math.abs(pageIndex - currentIndex) > RENDERED_NEIGHBOURS) return null;
    const isCurrent = pageIndex === currentIndex;
    if (page.isVideo) {
      return <GalleryVideo page={page} canPlay={isCurrent} testID="pdp_zoom_images_list_video" />;
    }
    return (
      <Animated.View style={[styles.zoomable, isCurrent && zoomStyle]}>
        <ZoomedImage
          page={page}
          label={getPageLabel(pageIndex, pages)}
          testID={`pdp_images_image_${pageIndex}`}
        />
      </Animated.View>
    );
  };
  return (
    <View
      style={[styles.frame, NO_BROWSER_GESTURES]}
      onLayout={({ nativeEvent }) => setFrameSize(nativeEvent.layout)}
      {...touchHandlers}
    >
      <Animated.View style={[styles.pages, { transform: [{ translateX: pagesOffset }] }]}>
        {pages.map((page, pageIndex) => (
          <View
            key={pageIndex}
            testID={`pdp_images_image_${pageIndex}`}
            style={[styles.page, { width: frameSize.width }]}
            {...getHiddenProps(pageIndex !== currentIndex)}
          >
            {renderPage(page, pageIndex)}
          </View>
        ))}
      </Animated.View>
    </View>
  );
}

/** Keeps browsers from zooming the whole page when the shopper pinches an image. */
const NO_BROWSER_GESTURES: object = { touchAction: 'none' };

const styles = createStyles(() => ({
  frame: { flex: 1, overflow: 'hidden', userSelect: 'none' },
  pages: { flex: 1, flexDirection: 'row' },
  page: { justifyContent: 'center', overflow: 'hidden' },
  zoomable: { flex: 1, pointerEvents: 'none' },
  image: { position: 'absolute', width: '100%', height: '100%' },
}));
