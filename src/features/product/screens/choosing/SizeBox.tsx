import { Pressable, type ScaledSize, Text } from 'react-native';
import { createStyles } from '@/ui/theme';
import { cornerRadius } from '@/ui/theme/brand';
import { productLabels } from '../../state/productLabels';

const PAGE_MARGIN = 16;
const BOX_GAP = 8;
/** Width of the padding and borders on both sides of a box. */
const BOX_PADDING = 28;
const MIN_BOX_WIDTH = 55;
const MAX_BOX_WIDTH = 120;
const CHARACTER_WIDTH = 9;

/**
 * Returns the width of the boxes that show a product's sizes. With this width, all rows have about the same number of
 * boxes, and the last row doesn't consist of a single box.
 */
export function getSizeBoxWidth(
  sizes: readonly { size?: string }[],
  { width: screenWidth, fontScale }: ScaledSize,
) {
  const textWidths = sizes.map(({ size = '' }) => size.length * CHARACTER_WIDTH * fontScale);
  const minWidth = Math.max(MIN_BOX_WIDTH, ...textWidths.map((textWidth) => textWidth + BOX_PADDING));
  const rowWidth = screenWidth - 2 * PAGE_MARGIN;
  // Adds a gap after the last box, so that each box takes up its own width and one gap.
  const rowWidthWithGap = rowWidth + BOX_GAP;
  const maxBoxesPerRow = Math.max(1, Math.floor(rowWidthWithGap / (minWidth + BOX_GAP)));
  const rowCount = Math.ceil(sizes.length / maxBoxesPerRow);
  const boxesPerRow = Math.ceil(sizes.length / rowCount);
  const evenWidth = Math.floor(rowWidthWithGap / boxesPerRow) - BOX_GAP;
  return Math.min(rowWidth, Math.max(minWidth, Math.min(evenWidth, MAX_BOX_WIDTH)));
}

interface Props {
  minWidth?: number;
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
  minWidth = MIN_BOX_WIDTH,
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
      { minWidth },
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
    borderRadius: Math.min(cornerRadius, 8),
    borderColor: palette.common.greyLine,
  },
  pale: { borderColor: palette.divider },
  chosen: { borderColor: palette.primary.main },
  text: { ...texts.body, fontFamily: typography.fontFamilySemibold, textAlign: 'center' },
  struck: { textDecorationLine: 'line-through', color: palette.text.link },
  pressed: { opacity: 0.6 },
}));
