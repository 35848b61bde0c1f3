/** Texts that the services mark up with HTML. They are drawn as the app's own text: nothing in them runs. */
import { type CustomBlockRenderer, type MixedStyleDeclaration, RenderHTML } from '@native-html/render';
import { use } from 'react';
import { useWindowDimensions } from 'react-native';
import { navigate } from '@/services/navigation/navigation';
import { AutoSizeImage } from '../pictures/AutoSizeImage';
import { theme } from '../theme';
import { CloseLayer } from './Layer';

const { typography, palette } = theme;
const usual = {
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
const tagsStyles = {
  ...{ b: strong, strong },
  p: { marginTop: 0, marginBottom: 8 },
  ul: { marginTop: 0, marginBottom: 8, paddingLeft: 16 },
  ol: { marginTop: 0, marginBottom: 8, paddingLeft: 24 },
} as const;
const list = { markerBoxStyle: { paddingRight: 8 } };

/** As wide as the text says, and no wider than the text. */
const Img: CustomBlockRenderer = ({ tnode: { attributes } }) => (
  <AutoSizeImage
    uri={attributes.src}
    alt={attributes.alt}
    style={{ width: Number.parseInt(attributes.width ?? '', 10) || '100%', maxWidth: '100%' }}
  />
);
const renderers = { img: Img };

/** Pages only: a text starts no call, no other app and no script. */
const isPage = (link: string) => /^(https?:\/\/|\/(?!\/))/i.test(link);

interface Props {
  html: string;
  /** What the text looks like where it says nothing else. */
  style?: MixedStyleDeclaration;
}

export default function RichText({ html, style = usual }: Props) {
  const { width } = useWindowDimensions();
  const closeLayer = use(CloseLayer);
  const open = (_: unknown, link: string) => {
    if (!isPage(link)) return;
    closeLayer?.();
    navigate(link);
  };
  return (
    <RenderHTML
      source={{ html }}
      contentWidth={width}
      baseStyle={style}
      tagsStyles={tagsStyles}
      renderers={renderers}
      renderersProps={{ a: { onPress: open }, ul: list, ol: list }}
      systemFonts={FONTS}
      enableExperimentalBRCollapsing
      enableExperimentalGhostLinesPrevention
    />
  );
}
