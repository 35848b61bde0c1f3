/** Offers to bring back what has just been removed, or moved to the favourites. */
import { useEffect } from 'react';
import { View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { useSelector, useStore } from 'react-redux';
import { handleUndoItemStateEventData } from '@/services/reports/cartEventData';
import type { RootState } from '@/shell/store/reducers';
import { RemoteImage } from '@/ui/images/RemoteImage';
import { createStyles } from '@/ui/theme';
import { COMPACT_FONT_SCALE } from '@/ui/theme/fontScale';
import { AnnouncedText } from '@/ui/views/AnnouncedText';
import { CompactText } from '@/ui/views/CompactText';
import { FixedFooter } from '@/ui/views/FixedFooter';
import { TextLink } from '@/ui/views/TextLink';
import { getTotalItems } from '../../state/cart';
import {
  basketResetUndoState,
  getBasketProcessingStatus,
  getRemovedItem,
  getUndoItemTitle,
} from '../../state/page';
import { addFavouriteItemToBasketAction, addRemovedItemToBasketAction } from '../../state/requests';

const UNDO_DURATION_MS = 3000;
const PADDING = 16;

/** In view wherever the basket is scrolled to. It lies over the column's end, which moves neither now nor after. */
export function BasketUndoItemSection() {
  const { dispatch, getState } = useStore<RootState>();
  const { bottom } = useSafeAreaInsets();
  const isLowest = useSelector(getTotalItems) === 0;
  const [item] = useSelector(getRemovedItem);
  useEffect(() => {
    if (!item) return;
    const timer = setTimeout(() => dispatch(basketResetUndoState()), UNDO_DURATION_MS);
    return () => clearTimeout(timer);
  }, [item, dispatch]);
  // A gift card would come back without its message and receiver.
  if (!item || item.isGiftCard) return null;
  const undo = () => {
    // The second of two quick taps comes before the page is covered.
    if (getBasketProcessingStatus(getState())) return;
    const wasRemoved = item.requestType === 'UNDO_REMOVED_ITEM';
    dispatch(
      wasRemoved
        ? addRemovedItemToBasketAction(item)
        : addFavouriteItemToBasketAction({ ...item, productcode: item.code }),
    );
    void handleUndoItemStateEventData(item.requestType);
  };
  return (
    <FixedFooter style={[styles.strip, isLowest && { paddingBottom: PADDING + bottom }]}>
      <RemoteImage
        source={item.image}
        fit="contain"
        alt=""
        imageLoader="loading_150@2x.png"
        style={styles.picture}
      />
      <View style={styles.texts}>
        <AnnouncedText style={styles.title} maxFontSizeMultiplier={COMPACT_FONT_SCALE}>
          {getUndoItemTitle(item)}
        </AnnouncedText>
        <CompactText style={styles.name} numberOfLines={1}>
          {item.name}
        </CompactText>
      </View>
      <TextLink label="Undo" onPress={undo} />
    </FixedFooter>
  );
}

const styles = createStyles(({ palette, texts }) => ({
  strip: {
    position: 'absolute',
    left: 0,
    right: 0,
    bottom: 0,
    flexDirection: 'row',
    alignItems: 'center',
    gap: 12,
    padding: PADDING,
    backgroundColor: palette.common.offWhite,
  },
  picture: { width: 40, height: 50 },
  texts: { flex: 1 },
  title: texts.strong,
  name: texts.small,
}));
