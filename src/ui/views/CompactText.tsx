import { Text, type TextProps } from 'react-native';
import { COMPACT_FONT_SCALE } from '../theme/fontScale';

/**
 * Text that grows less with the phone's font size setting. Use it in parts of a page that don't scroll, and for prices,
 * because a price that is cut off would look like another price.
 */
export const CompactText = (props: TextProps) => (
  <Text maxFontSizeMultiplier={COMPACT_FONT_SCALE} {...props} />
);
