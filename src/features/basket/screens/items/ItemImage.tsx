import { Text, View } from 'react-native';
import { RemoteImage } from '@/ui/images/RemoteImage';
import { createStyles } from '@/ui/theme';
import type { CartItem } from '../../state/cartItems';

/** If there are no more units than this in stock, the image shows how many are left. */
const LOW_STOCK_LIMIT = 5;

interface Props {
  item: CartItem;
  /**
   * Hides how many units are left. Used in a store, where it doesn't matter because the shopper already has the product
   * in their hands.
   */
  hidesStock?: boolean;
}

/** Shows the image of an item, with a warning if few units are left or the item can't be bought. */
export function ItemImage({ item: { images, error, stockLevel }, hidesStock = false }: Props) {
  const warning = error?.imageHighliterText;
  const areFewLeft = !hidesStock && stockLevel > 0 && stockLevel <= LOW_STOCK_LIMIT;
  return (
    <View>
      <RemoteImage
        source={images.carousel}
        fit="contain"
        alt=""
        placeholderName="loading_rect_150@2x.png"
        style={styles.picture}
      />
      {(!!warning || areFewLeft) && (
        <Text style={[styles.tag, !!warning && styles.warning]} numberOfLines={1}>
          {warning || `Only ${stockLevel} left`}
        </Text>
      )}
    </View>
  );
}

const styles = createStyles(({ palette, texts }) => ({
  picture: { width: 88, height: 124, borderRadius: 8, overflow: 'hidden' },
  tag: {
    ...texts.strong,
    position: 'absolute',
    left: 4,
    right: 4,
    bottom: 4,
    borderRadius: 4,
    overflow: 'hidden',
    fontSize: 11,
    lineHeight: 20,
    textAlign: 'center',
    color: palette.common.errorIcon,
    backgroundColor: palette.background.white,
  },
  warning: { color: palette.background.white, backgroundColor: palette.common.errorIcon },
}));
