import { Text, View } from 'react-native';
import { RemoteImage } from '@/ui/images/RemoteImage';
import { createStyles } from '@/ui/theme';
import type { CartItem } from '../../state/cartItems';

/** If no more units than this are left, the shopper sees how many there are. */
const FEW_LEFT = 5;

interface Props {
  item: CartItem;
  /**
   * Hides how many units are left. That doesn't matter if the shopper in a store already has the product in their
   * hands.
   */
  hidesStock?: boolean;
}

/** Shows the image of an item, with a warning if few units are left or the item can't be bought. */
export function ItemImage({ item: { images, error, stockLevel }, hidesStock = false }: Props) {
  const warning = error?.imageHighliterText;
  const areFewLeft = !hidesStock && stockLevel > 0 && stockLevel <= FEW_LEFT;
  return (
    <View>
      <RemoteImage
        source={images.carousel}
        fit="contain"
        alt=""
        imageLoader="loading_rect_150@2x.png"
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
