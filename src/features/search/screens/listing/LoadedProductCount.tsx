import { Pressable, Text, View } from 'react-native';
import { createStyles } from '@/ui/theme';
import { Icon } from '@/ui/views/Icon';

interface Props {
  totalLoaded: number;
  totalItems: number;
  scrollToTop: () => void;
}

/** Shows how many products are loaded while the shopper scrolls. A tap scrolls back to the top. */
export const LoadedProductCount = ({ totalLoaded, totalItems, scrollToTop }: Props) => (
  <Pressable
    testID="plpItemsCount-group"
    style={styles.bar}
    onPress={scrollToTop}
    accessibilityRole="button"
    accessibilityHint="Back to top"
  >
    <View testID="up_arrow_icon_click" style={styles.arrow}>
      <Icon name="chevron" size={18} testID="up_arrow_icon" />
    </View>
    <Text testID="plp_items_count_text" style={styles.text}>
      {`${totalLoaded}/${totalItems} Products`}
    </Text>
  </Pressable>
);

const styles = createStyles(({ palette, typography }) => ({
  bar: {
    position: 'absolute',
    bottom: 16,
    alignSelf: 'center',
    minHeight: 44,
    flexDirection: 'row',
    alignItems: 'center',
    gap: 8,
    paddingHorizontal: 16,
    borderRadius: 22,
    backgroundColor: palette.background.white,
    boxShadow: '0 2px 10px rgba(0, 0, 0, 0.2)',
  },
  arrow: { transform: [{ rotate: '-90deg' }] },
  text: { fontFamily: typography.fontFamilyMedium, fontSize: 14, color: palette.text.primary },
}));

/** Names under which the web shop uses this code. */
export { LoadedProductCount as PlpItemsCount };
