import { Text, View } from 'react-native';
import { RemoteImage } from '@/ui/images/RemoteImage';
import { createStyles } from '@/ui/theme';
import type { CartItem } from '../../state/cartItems';
import { ItemPrices } from '../items/ItemPrices';

/** Shows the image, name and price of the item that a drawer is about. */
export const ItemSummary = ({ item }: { item: CartItem }) => (
  <View style={styles.item}>
    <RemoteImage
      source={item.images.carousel}
      fit="contain"
      alt=""
      placeholderName="loading_rect_150@2x.png"
      style={styles.picture}
    />
    <View style={styles.texts}>
      <Text style={styles.text} numberOfLines={2}>
        {item.name}
      </Text>
      <ItemPrices item={item} />
    </View>
  </View>
);

const styles = createStyles(({ texts }) => ({
  item: { flexDirection: 'row', gap: 12 },
  picture: { width: 72, height: 95, borderRadius: 8, overflow: 'hidden' },
  texts: { flex: 1, gap: 4 },
  text: texts.body,
}));
