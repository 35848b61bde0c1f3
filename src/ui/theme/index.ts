/** The theme of this build, and a function that creates styles with it. */
import { type ImageStyle, StyleSheet, type TextStyle, type ViewStyle } from 'react-native';
import { BUILD_CONCEPT, runtimePageProps } from '@/config/build';
import { getTheme, type Theme } from './getTheme';

const { country, lang, device } = runtimePageProps;

export const theme = getTheme(country, lang, BUILD_CONCEPT, device);

type Styles = Record<string, ViewStyle | TextStyle | ImageStyle>;

/** Creates styles once, when the screen's module loads. They never change, because a build has only one theme. */
export const createStyles = <S extends Styles>(styles: (theme: Theme) => S & Styles): S =>
  StyleSheet.create(styles(theme));
