import type { ReactNode } from 'react';
import { type StyleProp, StyleSheet, View, type ViewStyle } from 'react-native';
import { getPatternImage } from '../images/shopImages';
import { TintedImage } from '../images/TintedImage';
import { createStyles, theme } from '../theme';
import { brandTint } from '../theme/brand';

interface Props {
  /** Fills the whole background with the pattern, for centred text. Otherwise, the pattern is only on the right. */
  isCentred?: boolean;
  style?: StyleProp<ViewStyle>;
  children: ReactNode;
}

/** Light background in the shop's colour, with its pattern. */
export const BrandBackground = ({ isCentred, style, children }: Props) => (
  <View style={[styles.background, style]}>
    {/* This view has no padding. Otherwise, phones would calculate the pattern's position, a percentage, wrongly. */}
    <View style={StyleSheet.absoluteFill}>
      <TintedImage
        source={getPatternImage()}
        color={theme.palette.primary.main}
        style={[isCentred ? StyleSheet.absoluteFill : styles.atRight, styles.pattern]}
        fit="cover"
      />
    </View>
    {children}
  </View>
);

const styles = createStyles(({ concept }) => ({
  background: { overflow: 'hidden', backgroundColor: brandTint },
  // This is the pattern's own aspect ratio. With any other ratio, the pattern would begin in the middle of a shape.
  atRight: { position: 'absolute', top: 0, left: '72%', height: '100%', aspectRatio: 6.5 },
  // The patterns of the other shops are already half transparent.
  pattern: { opacity: concept === 'torvo' ? 0.25 : 1 },
}));
