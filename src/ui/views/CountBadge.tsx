import { Text, View } from 'react-native';
import { createStyles } from '../theme';
import { textColorOnBrand } from '../theme/brand';

/** Returns a basket icon's name for screen readers. It includes the count, because they don't read the badge. */
export function formatBasketLabel(count: number) {
  if (count <= 0) return 'Basket';
  return `Basket, ${count} ${count === 1 ? 'item' : 'items'}`;
}

/** Shows the number of items at the upper right of a basket icon, or nothing if the basket is empty. */
export function CountBadge({ count }: { count: number }) {
  if (count <= 0) return null;
  return (
    <View testID="right_header_cart_count_container" style={styles.badge}>
      <Text testID="right_header_cart_count_text" style={styles.count}>
        {count}
      </Text>
    </View>
  );
}

const styles = createStyles(({ palette, typography }) => ({
  badge: {
    position: 'absolute',
    top: 0,
    left: '50%',
    // The badge grows wider for three digits.
    minWidth: 22,
    height: 22,
    paddingHorizontal: 2,
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: 11,
    borderWidth: 2,
    borderColor: palette.background.white ?? '#fff',
    backgroundColor: palette.primary.main,
  },
  count: {
    fontFamily: typography.fontFamilyBold,
    fontSize: 10,
    lineHeight: 14,
    color: textColorOnBrand,
  },
}));
