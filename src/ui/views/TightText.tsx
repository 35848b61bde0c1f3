import { Text, type TextProps } from 'react-native';
import { TIGHT_GROWTH } from '../theme/growth';

/** For what stays in place while a page scrolls, and for a price, for half of it would be another. */
export const TightText = (props: TextProps) => <Text maxFontSizeMultiplier={TIGHT_GROWTH} {...props} />;
