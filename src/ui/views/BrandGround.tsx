import type { ReactNode } from 'react';
import { type StyleProp, StyleSheet, View, type ViewStyle } from 'react-native';
import { Silhouette } from '../pictures/Silhouette';
import { getAnimImage } from '../pictures/shopPictures';
import { createStyles, theme } from '../theme';
import { brandTint } from '../theme/brand';

/** A light ground in the shop's colour, with its pattern. */
export const BrandGround = ({ style, children }: { style?: StyleProp<ViewStyle>; children: ReactNode }) => (
  <View style={[styles.ground, style]}>
    <Silhouette
      source={getAnimImage()}
      color={theme.palette.primary.main}
      style={[StyleSheet.absoluteFill, styles.pattern]}
      fit="cover"
    />
    {children}
  </View>
);

const styles = createStyles(({ concept }) => ({
  ground: { overflow: 'hidden', backgroundColor: brandTint },
  // The other shops' pictures are half transparent themselves.
  pattern: { opacity: concept === 'torvo' ? 0.25 : 1 },
}));
