/** This build's theme, and the styles made from it. */
import { type ImageStyle, StyleSheet, type TextStyle, type ViewStyle } from 'react-native';
import { BUILD_CONCEPT, runtimePageProps } from '@/config/build';
import { type Theme, themeByConcept } from './themeByConcept';

const { country, lang, device } = runtimePageProps;

export const theme = themeByConcept(country, lang, BUILD_CONCEPT, device);

type Styles = Record<string, ViewStyle | TextStyle | ImageStyle>;

/** Made once, when the screen's module loads: a build has one theme for its whole life. */
export const createStyles = <S extends Styles>(styles: (theme: Theme) => S & Styles): S =>
  StyleSheet.create(styles(theme));
