/** Texts that the services mark up with HTML. They are drawn as the app's own text: nothing in them runs. */
import { RenderHTML } from '@native-html/render';
import { useWindowDimensions } from 'react-native';
import { theme } from '../theme';

const { typography, palette } = theme;
const baseStyle = {
  fontFamily: typography.fontFamily,
  fontSize: 14,
  lineHeight: 21,
  color: palette.text.primary,
};
const FONTS = [
  typography.fontFamily,
  typography.fontFamilySemibold,
  '-apple-system',
  'BlinkMacSystemFont',
  'sans-serif',
];
const strong = { fontFamily: typography.fontFamilySemibold, fontWeight: 'normal' } as const;
const tagsStyles = { b: strong, strong, img: { maxWidth: '100%' } } as const;

export default function RichText({ html }: { html: string }) {
  const { width } = useWindowDimensions();
  return (
    <RenderHTML
      source={{ html }}
      contentWidth={width}
      baseStyle={baseStyle}
      tagsStyles={tagsStyles}
      systemFonts={FONTS}
      enableExperimentalBRCollapsing
      enableExperimentalGhostLinesPrevention
    />
  );
}
