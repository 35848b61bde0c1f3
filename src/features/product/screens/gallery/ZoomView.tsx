import { useEffect, useEffectEvent, useState } from 'react';
import { Text, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { BUILD_CONCEPT } from '@/config/build';
import { createStyles } from '@/ui/theme';
import { IconButton } from '@/ui/views/IconButton';
import { Overlay } from '@/ui/views/Overlay';
import { AddToBasketError } from '../buying/AddToBasketError';
import { Footer } from '../buying/Footer';
import type { GalleryPage } from './galleryPages';
import { Thumbnails } from './Thumbnails';
import { ZoomPages } from './ZoomPages';

interface Props {
  name: string;
  pages: readonly GalleryPage[];
  /** Page of the gallery that is shown first. */
  initialIndex: number;
  onClose: () => void;
  /** Called with the current page when this view closes, even if the app closes it and not the shopper. */
  saveLastIndex: (index: number) => void;
  /** Called when the shopper adds the product to the cart from this view. */
  onAdd: () => void;
}

/** Only Nesterra shows the price and the "Add to basket" button below the full-screen images. */
const hasFooter = BUILD_CONCEPT === 'nesterra';

const PAGE_STEPS_BY_KEY = new Map([
  ['ArrowRight', 1],
  ['ArrowLeft', -1],
]);

/** Focuses the view when it opens, so that the arrow keys work without a click on it. */
const focusForKeyboard = (view: View | null) => view?.focus();

/** Full-screen view of the product's images and videos. */
export function ZoomView({ name, pages, initialIndex, onClose, saveLastIndex, onAdd }: Props) {
  const { top, bottom } = useSafeAreaInsets();
  const [currentIndex, setCurrentIndex] = useState(initialIndex);
  const saveCurrentIndex = useEffectEvent(() => saveLastIndex(currentIndex));
  useEffect(() => () => saveCurrentIndex(), []);
  /** Passed as a spread, because the types of `View` don't know `onKeyDown`. */
  const keyboardProps = {
    onKeyDown({ nativeEvent }: { nativeEvent: { key: string } }) {
      const nextIndex = currentIndex + (PAGE_STEPS_BY_KEY.get(nativeEvent.key) ?? 0);
      if (pages[nextIndex]) setCurrentIndex(nextIndex);
    },
  };
  return (
    <Overlay label={`Images of ${name}`} onClose={onClose} fades>
      <View
        ref={focusForKeyboard}
        tabIndex={-1}
        testID="pdp_images_zoomed_modal_main_container"
        style={[styles.page, { paddingTop: top }]}
        {...keyboardProps}
      >
        <View style={styles.header}>
          <IconButton
            testID="pdp_images_zoomed_modal_cross_icon_touchable"
            iconTestID="pdp_images_zoomed_modal_cross_icon_image"
            icon="close"
            label="Close"
            onPress={onClose}
          />
          <Text style={styles.name} numberOfLines={2}>
            {name}
          </Text>
        </View>
        <ZoomPages pages={pages} currentIndex={currentIndex} onPageChange={setCurrentIndex} />
        <Thumbnails pages={pages} currentIndex={currentIndex} onPageChange={setCurrentIndex} />
        {hasFooter ? (
          <>
            <AddToBasketError />
            <Footer isFromZoomPage onAdd={onAdd} />
          </>
        ) : (
          <View style={{ height: bottom }} />
        )}
      </View>
    </Overlay>
  );
}

const styles = createStyles(({ palette, texts }) => ({
  page: { flex: 1, outlineStyle: 'solid', outlineWidth: 0, backgroundColor: palette.background.white },
  header: {
    minHeight: 60,
    flexDirection: 'row',
    alignItems: 'center',
    gap: 8,
    paddingHorizontal: 12,
    paddingVertical: 8,
    borderBottomWidth: 1,
    borderColor: palette.divider,
  },
  name: {
    flex: 1,
    ...texts.title,
  },
}));
