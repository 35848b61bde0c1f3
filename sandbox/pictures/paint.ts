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
const painter = () => require('@resvg/resvg-js') as typeof import('@resvg/resvg-js');
const photographer = () => require('sharp') as typeof import('sharp').default;

/** Of what is drawn, without the free room around it. */
export interface Box {
  x: number;
  y: number;
  width: number;
  height: number;
}

export function boxAround(svg: string): Box {
  const {
    x = 0,
    y = 0,
    width = 0,
    height = 0,
  } = new (painter().Resvg)(svg, { font: noFont }).getBBox() ?? {};
  return { x, y, width, height };
}

const render = async (svg: string, width: number) =>
  painter().renderAsync(await withDrawingsPainted(svg, width), {
    font: svg.includes('<text') ? font : noFont,
    fitTo: width ? { mode: 'width', value: width } : { mode: 'zoom', value: 2 },
  });

type Picture = Promise<Uint8Array<ArrayBuffer>>;

function once(make: (svg: string, width: number) => Picture) {
  const done = new Map<string, Picture>();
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
export const painted = once(async (svg, width) => new Uint8Array((await render(svg, width)).asPng()));

/** The same for what has no see-through parts: a tenth of the bytes. */
export const photographed = once(async (svg, asked) => {
  const { pixels, width, height } = await render(svg, asked);
  const raw = { width, height, channels: 4 } as const;
  return new Uint8Array(await photographer()(pixels, { raw }).jpeg({ quality: 85 }).toBuffer());
});

const DRAWING = /<svg( x=".*?" y=".*?" width="(.*?)" height=".*?")[\s\S]*?<\/svg>/g;
/** At some odd sizes the painter breaks down over the light in a drawing; these are safe. */
const SIZES = [96, 128, 192, 256, 320, 384, 448, 512, 640, 768, 1024];

/** Drawings inside a picture are painted by themselves, once for all pictures that show them. */
async function withDrawingsPainted(svg: string, width: number) {
  const images = [...svg.matchAll(DRAWING)].map(async ([drawing, place = '', size]) => {
    const pixels = Number(size) * (width ? 1 : 2);
    const png = await painted(drawing.replace(place, ''), SIZES.find((one) => one >= pixels) ?? SIZES.at(-1));
    return `<image${place} href="data:image/png;base64,${Buffer.from(png).toString('base64')}"/>`;
  });
  const all = await Promise.all(images);
  return svg.replace(DRAWING, () => all.shift() ?? '');
}
