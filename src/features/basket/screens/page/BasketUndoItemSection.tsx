/** Offers to bring back what has just been removed, or moved to the favourites. */
import { useEffect } from 'react';
import { Text, View } from 'react-native';
import { useSelector, useStore } from 'react-redux';
import { handleUndoItemStateEventData } from '@/services/reports/cartEventData';
import type { RootState } from '@/shell/store/reducers';
import { Picture } from '@/ui/pictures/Picture';
import { createStyles } from '@/ui/theme';
import { TextLink } from '@/ui/views/TextLink';
import {
  basketResetUndoState,
  getBasketProcessingStatus,
  getRemovedItem,
  getUndoItemTitle,
} from '../../state/page';
import { addFavouriteItemToBasketAction, addRemovedItemToBasketAction } from '../../state/requests';

const TIME = 3000;

export function BasketUndoItemSection() {
  const { dispatch, getState } = useStore<RootState>();
  const [item] = useSelector(getRemovedItem);
  useEffect(() => {
    if (!item) return;
    const timer = setTimeout(() => dispatch(basketResetUndoState()), TIME);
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
    <View style={styles.strip} accessibilityLiveRegion="polite">
      <Picture
        source={item.image}
        fit="contain"
        alt=""
        imageLoader="loading_150@2x.png"
        style={styles.picture}
      />
      <View style={styles.texts}>
        <Text style={styles.title}>{getUndoItemTitle(item)}</Text>
        <Text style={styles.name} numberOfLines={1}>
          {item.name}
        </Text>
      </View>
      <TextLink label="Undo" onPress={undo} />
    </View>
  );
}

const styles = createStyles(({ palette, texts }) => ({
  strip: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: 12,
    padding: 16,
    backgroundColor: palette.background.offWhite,
  },
  picture: { width: 40, height: 50 },
  texts: { flex: 1 },
  title: texts.strong,
  name: texts.small,
}));
