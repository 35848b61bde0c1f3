import { Text, View } from 'react-native';
import { RemoteImage } from '@/ui/images/RemoteImage';
import { createStyles } from '@/ui/theme';
import type { CartItem } from '../../state/cartItems';

/** Fewer than this are worth a word. */
const FEW_LEFT = 5;

interface Props {
  item: CartItem;
  /** The shopper has taken it from the shelf: how many are left there is no matter. */
  isInHand?: boolean;
}

/** With what is to be said of the stock. */
export function ItemPicture({ item: { images, error, stockLevel }, isInHand = false }: Props) {
  const warning = error?.imageHighliterText;
  const isRare = !isInHand && stockLevel > 0 && stockLevel <= FEW_LEFT;
  return (
    <View>
      <RemoteImage
        source={images.carousel}
        fit="contain"
        alt=""
        imageLoader="loading_rect_150@2x.png"
        style={styles.picture}
      />
      {(!!warning || isRare) && (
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
