import { Text, View } from 'react-native';
import { createStyles } from '../theme';

interface Props {
  text?: string;
  /** Makes the badge as wide as its text. Otherwise it may fill its row. */
  fitsText?: boolean;
}

/** Small dark label for special products, such as those with instant delivery. */
export const ProductBadge = ({ text = 'INSTANT DELIVERY', fitsText = false }: Props) => (
  <View testID="gc_instant_delivery_badge" style={[styles.badge, fitsText && styles.atStart]}>
    <Text style={styles.text} numberOfLines={1}>
      {text}
    </Text>
  </View>
);

const styles = createStyles(({ typography }) => ({
  badge: { paddingHorizontal: 10, paddingVertical: 4, borderRadius: 12, backgroundColor: '#000000' },
  atStart: { alignSelf: 'flex-start' },
  text: {
    fontFamily: typography.fontFamilySemibold,
    fontSize: 12,
    lineHeight: 16,
    textAlign: 'center',
    color: '#FFFFFF',
  },
}));

/** Names under which the web shop uses this code. */
export { ProductBadge as CommonBadge };
