/** Renders SVG images as PNG or JPEG. */
import path from 'node:path';

const FONT_FOLDER = path.join(__dirname, '../../node_modules/@expo-google-fonts');
const getFontFiles = (family: string) =>
  ['500Medium', '700Bold', '800ExtraBold'].map((weight) =>
    path.join(FONT_FOLDER, family.toLowerCase(), weight, `${family}_${weight}.ttf`),
  );
const noFont = { loadSystemFonts: false };
const font = {
  ...noFont,
  fontFiles: ['Figtree', 'Inter'].flatMap(getFontFiles),
  defaultFontFamily: 'Figtree',
};

// Load the libraries only when an image is requested, because most tests need no images, and some of them use fake
// timers.
const loadResvg = () => require('@resvg/resvg-js') as typeof import('@resvg/resvg-js');
const loadSharp = () => require('sharp') as typeof import('sharp').default;

/** Position and size of the visible part of a drawing, without the empty space around it. */
export interface Bounds {
  x: number;
  y: number;
  width: number;
  height: number;
}

export function measureBounds(svg: string): Bounds {
  const { Resvg } = loadResvg();
  const { x = 0, y = 0, width = 0, height = 0 } = new Resvg(svg, { font: noFont }).getBBox() ?? {};
  return { x, y, width, height };
}

/** Renders an SVG image with a width in pixels. If the width is 0, the image gets twice the size of the SVG. */
const renderSvg = async (svg: string, width: number) =>
  loadResvg().renderAsync(await replaceDrawingsWithPngs(svg, width), {
    font: svg.includes('<text') ? font : noFont,
    fitTo: width ? { mode: 'width', value: width } : { mode: 'zoom', value: 2 },
  });

type ImageBytes = Promise<Uint8Array<ArrayBuffer>>;

/** Returns a function that renders each image only once in each width, and then returns the same image again. */
function withCache(renderImage: (svg: string, width: number) => ImageBytes) {
  const cache = new Map<string, ImageBytes>();
  return (svg: string, width = 0) => {
    const key = `${width} ${svg}`;
    const image = cache.get(key) ?? renderImage(svg, width);
    cache.set(key, image);
    return image;
  };
}

/**
 * Renders an SVG image as PNG. If the app received SVG images, a browser would draw them again while the shopper
 * scrolls, and every page would seem slow.
 */
export const renderPng = withCache(
  async (svg, width) => new Uint8Array((await renderSvg(svg, width)).asPng()),
);

/** Renders an SVG image without transparent parts as JPEG, which is ten times smaller than PNG. */
export const renderJpeg = withCache(async (svg, requestedWidth) => {
  const { pixels, width, height } = await renderSvg(svg, requestedWidth);
  const raw = { width, height, channels: 4 } as const;
  return new Uint8Array(await loadSharp()(pixels, { raw }).jpeg({ quality: 85 }).toBuffer());
});

/** A drawing inside an SVG image. The groups are the attributes with its position and size, and its width. */
const DRAWING = /<svg( x=".*?" y=".*?" width="(.*?)" height=".*?")[\s\S]*?<\/svg>/g;
/**
 * Widths in pixels at which the rendering library is known to work. At some other widths, it crashes on drawings with
 * light effects.
 */
const WIDTHS_WITHOUT_CRASHES = [96, 128, 192, 256, 320, 384, 448, 512, 640, 768, 1024];

/**
 * Replaces the drawings in an SVG image with PNG images. So each drawing is rendered only once, even if several images
 * contain it. `imageWidth` is the width in pixels of the whole image, or 0 for twice the size of the SVG.
 */
async function replaceDrawingsWithPngs(svg: string, imageWidth: number) {
  const images = [...svg.matchAll(DRAWING)].map(async ([drawing, positionAndSize = '', drawingWidth]) => {
    const neededPixels = Number(drawingWidth) * (imageWidth ? 1 : 2);
    const pngWidth =
      WIDTHS_WITHOUT_CRASHES.find((width) => width >= neededPixels) ?? WIDTHS_WITHOUT_CRASHES.at(-1);
    const png = await renderPng(drawing.replace(positionAndSize, ''), pngWidth);
    return `<image${positionAndSize} href="data:image/png;base64,${Buffer.from(png).toString('base64')}"/>`;
  });
  const renderedImages = await Promise.all(images);
  return svg.replace(DRAWING, () => renderedImages.shift() ?? '');
}
