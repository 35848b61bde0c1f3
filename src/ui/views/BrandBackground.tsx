import type { ReactNode } from 'react';
import { type StyleProp, StyleSheet, View, type ViewStyle } from 'react-native';
import { getAnimImage } from '../images/shopImages';
import { TintedImage } from '../images/TintedImage';
import { createStyles, theme } from '../theme';
import { brandTint } from '../theme/brand';

interface Props {
  /** For words in the middle, which have the pattern around them. Others have it at their end. */
  isCentred?: boolean;
  style?: StyleProp<ViewStyle>;
  children: ReactNode;
}

/** A light ground in the shop's colour, with its pattern. */
export const BrandBackground = ({ isCentred, style, children }: Props) => (
  <View style={[styles.ground, style]}>
    {/* Without the ground's padding, which phones leave out of percentages. */}
    <View style={StyleSheet.absoluteFill}>
      <TintedImage
        source={getAnimImage()}
        color={theme.palette.primary.main}
        style={[isCentred ? StyleSheet.absoluteFill : styles.end, styles.pattern]}
        fit="cover"
      />
    </View>
    {children}
  </View>
);

const styles = createStyles(({ concept }) => ({
  ground: { overflow: 'hidden', backgroundColor: brandTint },
  // In the picture's own shape: cut to another, it would begin in the middle of a thing.
  end: { position: 'absolute', top: 0, left: '72%', height: '100%', aspectRatio: 6.5 },
  // The other shops' pictures are half transparent themselves.
  pattern: { opacity: concept === 'torvo' ? 0.25 : 1 },
}));
