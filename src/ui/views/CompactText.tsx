import { Text, type TextProps } from 'react-native';
import { COMPACT_FONT_SCALE } from '../theme/fontScale';

/** For what stays in place while a page scrolls, and for a price, for half of it would be another. */
export const CompactText = (props: TextProps) => (
  <Text maxFontSizeMultiplier={COMPACT_FONT_SCALE} {...props} />
);
