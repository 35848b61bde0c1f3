import { Pressable, type ScaledSize, Text } from 'react-native';
import { createStyles } from '@/ui/theme';
import { corner } from '@/ui/theme/brand';
import { productLabels } from '../../state/productLabels';

/**
 * Returns the width at which the size boxes fill their rows evenly, so that the last row isn't left with a single box.
 */
export function boxWidth(sizes: readonly { size?: string }[], { width, fontScale }: ScaledSize) {
  const least = Math.max(55, ...sizes.map(({ size = '' }) => size.length * 9 * fontScale + 28));
  const room = width - 24;
  const rows = Math.ceil(sizes.length / Math.max(1, Math.floor(room / (least + 8))));
  const even = Math.floor(room / Math.ceil(sizes.length / rows)) - 8;
  return Math.min(width - 32, Math.max(least, Math.min(even, 120)));
}

interface Props {
  width?: number;
  size?: string;
  isChosen: boolean;
  isSoldOut: boolean;
  disabled?: boolean;
  onPress: () => void;
  testID?: string;
  textTestID?: string;
}

/** Radio button for one size. */
export const SizeBox = ({
  width = 55,
  size,
  isChosen,
  isSoldOut,
  disabled,
  onPress,
  testID,
  textTestID,
}: Props) => (
  <Pressable
    testID={testID}
    accessibilityRole="radio"
    accessibilityLabel={isSoldOut ? `${size}, ${productLabels.outOfStock}` : size}
    aria-checked={isChosen}
    disabled={disabled}
    onPress={onPress}
    style={({ pressed }) => [
      styles.box,
      { minWidth: width },
      isSoldOut && styles.pale,
      isChosen && styles.chosen,
      pressed && styles.pressed,
    ]}
  >
    <Text testID={textTestID} style={[styles.text, isSoldOut && styles.struck]}>
      {size}
    </Text>
  </Pressable>
);

const styles = createStyles(({ palette, typography, texts }) => ({
  box: {
    minHeight: 48,
    paddingHorizontal: 12,
    alignItems: 'center',
    justifyContent: 'center',
    borderWidth: 2,
    borderRadius: Math.min(corner, 8),
    borderColor: palette.common.greyLine,
  },
  pale: { borderColor: palette.divider },
  chosen: { borderColor: palette.primary.main },
  text: { ...texts.body, fontFamily: typography.fontFamilySemibold, textAlign: 'center' },
  struck: { textDecorationLine: 'line-through', color: palette.text.link },
  pressed: { opacity: 0.6 },
}));
