import { useEffect, useEffectEvent, useState } from 'react';
import { Text, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { BUILD_CONCEPT } from '@/config/build';
import { createStyles } from '@/ui/theme';
import { IconButton } from '@/ui/views/IconButton';
import { Overlay } from '@/ui/views/Overlay';
import { AddFailure } from '../buying/AddFailure';
import { Footer } from '../buying/Footer';
import type { GalleryPage } from './galleryPages';
import { Thumbnails } from './Thumbnails';
import { ZoomPages } from './ZoomPages';

interface Props {
  name: string;
  pages: readonly GalleryPage[];
  /** The page that it opens with. */
  first: number;
  onClose: () => void;
  /** Told the page that was on show last, whoever closed the view. */
  onLeft: (index: number) => void;
  /** The product was put into the basket from here. */
  onAdd: () => void;
}

/** In this shop the product can be bought from here too. */
const isNesterra = BUILD_CONCEPT === 'nesterra';

const KEYS = new Map([
  ['ArrowRight', 1],
  ['ArrowLeft', -1],
]);

/** The keys turn the pages from the start. */
const takeKeys = (page: View | null) => page?.focus();

/** The product's pictures and films alone on the screen. */
export function ZoomView({ name, pages, first, onClose, onLeft, onAdd }: Props) {
  const { top, bottom } = useSafeAreaInsets();
  const [index, setIndex] = useState(first);
  const leave = useEffectEvent(() => onLeft(index));
  useEffect(() => () => leave(), []);
  const keyboard = {
    onKeyDown({ nativeEvent }: { nativeEvent: { key: string } }) {
      const next = index + (KEYS.get(nativeEvent.key) ?? 0);
      if (pages[next]) setIndex(next);
    },
  };
  return (
    <Overlay label={`Images of ${name}`} onClose={onClose} fades>
      <View
        ref={takeKeys}
        tabIndex={-1}
        testID="pdp_images_zoomed_modal_main_container"
        style={[styles.page, { paddingTop: top }]}
        {...keyboard}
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
        <ZoomPages pages={pages} index={index} onTurn={setIndex} />
        <Thumbnails pages={pages} index={index} onTurn={setIndex} />
        {isNesterra ? (
          <>
            <AddFailure />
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
