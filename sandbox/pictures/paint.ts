import path from 'node:path';

const fonts = path.join(__dirname, '../../node_modules/@expo-google-fonts/figtree');
const font = {
  loadSystemFonts: false,
  fontFiles: ['400Regular', '700Bold', '800ExtraBold'].map((weight) =>
    path.join(fonts, weight, `Figtree_${weight}.ttf`),
  ),
  defaultFontFamily: 'Figtree',
};

async function paint(svg: string, width: number) {
  // Only who looks at pictures loads the painter: tests of other things, with their own clocks, do without.
  const { renderAsync } = await import('@resvg/resvg-js');
  const image = await renderAsync(svg, {
    font,
    fitTo: width ? { mode: 'width', value: width } : { mode: 'zoom', value: 2 },
  });
  return new Uint8Array(image.asPng());
}

const done = new Map<string, ReturnType<typeof paint>>();

/**
 * A drawing as the pixels that a real picture service sends. A browser would paint the drawings themselves anew while
 * it scrolls, which makes every page look slow.
 */
export function painted(svg: string, width = 0) {
  const key = `${width} ${svg}`;
  const picture = done.get(key) ?? paint(svg, width);
  done.set(key, picture);
  return picture;
}
