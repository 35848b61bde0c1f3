import path from 'node:path';

const fonts = path.join(__dirname, '../../node_modules/@expo-google-fonts');
const fontFiles = (family: string) =>
  ['500Medium', '700Bold', '800ExtraBold'].map((weight) =>
    path.join(fonts, family.toLowerCase(), weight, `${family}_${weight}.ttf`),
  );
const noFont = { loadSystemFonts: false };
const font = {
  ...noFont,
  fontFiles: ['Figtree', 'Inter'].flatMap(fontFiles),
  defaultFontFamily: 'Figtree',
};

/** Only who looks at pictures loads it: tests of other things, with their own clocks, do without. */
const loadResvg = () => require('@resvg/resvg-js') as typeof import('@resvg/resvg-js');
const loadSharp = () => require('sharp') as typeof import('sharp').default;

/** Of what is drawn, without the free room around it. */
export interface Bounds {
  x: number;
  y: number;
  width: number;
  height: number;
}

export function measureBounds(svg: string): Bounds {
  const {
    x = 0,
    y = 0,
    width = 0,
    height = 0,
  } = new (loadResvg().Resvg)(svg, { font: noFont }).getBBox() ?? {};
  return { x, y, width, height };
}

const render = async (svg: string, width: number) =>
  loadResvg().renderAsync(await embedDrawings(svg, width), {
    font: svg.includes('<text') ? font : noFont,
    fitTo: width ? { mode: 'width', value: width } : { mode: 'zoom', value: 2 },
  });

type ImageBytes = Promise<Uint8Array<ArrayBuffer>>;

function withCache(make: (svg: string, width: number) => ImageBytes) {
  const done = new Map<string, ImageBytes>();
  return (svg: string, width = 0) => {
    const key = `${width} ${svg}`;
    const picture = done.get(key) ?? make(svg, width);
    done.set(key, picture);
    return picture;
  };
}

/**
 * A drawing as the pixels that a real picture service sends. A browser would paint the drawings themselves anew while
 * it scrolls, which makes every page look slow.
 */
export const painted = withCache(async (svg, width) => new Uint8Array((await render(svg, width)).asPng()));

/** The same for what has no see-through parts: a tenth of the bytes. */
export const photographed = withCache(async (svg, asked) => {
  const { pixels, width, height } = await render(svg, asked);
  const raw = { width, height, channels: 4 } as const;
  return new Uint8Array(await loadSharp()(pixels, { raw }).jpeg({ quality: 85 }).toBuffer());
});

const DRAWING = /<svg( x=".*?" y=".*?" width="(.*?)" height=".*?")[\s\S]*?<\/svg>/g;
/** At some odd sizes the painter breaks down over the light in a drawing; these are safe. */
const SAFE_SIZES = [96, 128, 192, 256, 320, 384, 448, 512, 640, 768, 1024];

/** Drawings inside a picture are painted by themselves, once for all pictures that show them. */
async function embedDrawings(svg: string, width: number) {
  const images = [...svg.matchAll(DRAWING)].map(async ([drawing, place = '', size]) => {
    const pixels = Number(size) * (width ? 1 : 2);
    const png = await painted(
      drawing.replace(place, ''),
      SAFE_SIZES.find((one) => one >= pixels) ?? SAFE_SIZES.at(-1),
    );
    return `<image${place} href="data:image/png;base64,${Buffer.from(png).toString('base64')}"/>`;
  });
  const all = await Promise.all(images);
  return svg.replace(DRAWING, () => all.shift() ?? '');
}
