import { Pressable, Text } from 'react-native';
import { createStyles } from '@/ui/theme';
import { corner } from '@/ui/theme/brand';
import { productLabels } from '../../state/productLabels';

interface Props {
  size?: string;
  isChosen: boolean;
  isSoldOut: boolean;
  disabled?: boolean;
  onPress: () => void;
  testID?: string;
  textTestID?: string;
}

/** One of the sizes to choose from. */
export const SizeBox = ({ size, isChosen, isSoldOut, disabled, onPress, testID, textTestID }: Props) => (
  <Pressable
    testID={testID}
    accessibilityRole="radio"
    accessibilityLabel={isSoldOut ? `${size}, ${productLabels.outOfStock}` : size}
    aria-checked={isChosen}
    disabled={disabled}
    onPress={onPress}
    style={({ pressed }) => [
      styles.box,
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
    height: 48,
    minWidth: 55,
    paddingHorizontal: 12,
    alignItems: 'center',
    justifyContent: 'center',
    borderWidth: 2,
    borderRadius: Math.min(corner, 8),
    borderColor: palette.common.greyLine,
  },
  pale: { borderColor: palette.divider },
  chosen: { borderColor: palette.primary.main },
  text: { ...texts.body, fontFamily: typography.fontFamilySemibold },
  struck: { textDecorationLine: 'line-through', color: palette.text.link },
  pressed: { opacity: 0.6 },
}));
