/** Creates product photos, illustrations and banners as SVG images from the drawings of products. */
import { type ConceptKey, createValuePerConcept } from '@/config/settings';
import { readShopAsset, type Shop, shops } from '../shops';
import { type Colour, getTextColour, isPale, mixColours } from './colours';
import { createDrawing, type Drawing, getProductBounds, getVisibleColour } from './drawings';
import { DRAWING_SIDE, type Print } from './prints';
import type { Bounds } from './renderImages';

/** A drawing of a product with its colour and print. */
export type ProductDrawing = readonly [drawing: Drawing, colour: Colour, print?: Print];

const SHADOW =
  '<radialGradient id="shadow"><stop stop-color="#3b2a1e" stop-opacity=".38"/><stop offset=".55" stop-color="#3b2a1e" stop-opacity=".15"/><stop offset="1" stop-color="#3b2a1e" stop-opacity="0"/></radialGradient>';

const createSvg = (width: number, height: number, content: string) =>
  `<svg xmlns="http://www.w3.org/2000/svg" width="${width}" height="${height}" viewBox="0 0 ${width} ${height}"><defs>${SHADOW}</defs>${content}</svg>`;

/**
 * Draws an item with its shadow, as large as the area allows. The item is centred horizontally and stands on the bottom
 * of the area. `angle` rotates it, in degrees.
 */
function drawItem([drawing, colour, print]: ProductDrawing, area: Bounds, angle = 0) {
  const productBounds = getProductBounds(drawing);
  const scale = Math.min(area.width / productBounds.width, area.height / productBounds.height);
  const [width, height] = [productBounds.width * scale, productBounds.height * scale];
  const centreX = area.x + area.width / 2;
  const bottom = area.y + area.height;

  // The drawing has empty space around the product, so it begins further left and higher up than the product.
  const drawingX = centreX - width / 2 - productBounds.x * scale;
  const drawingY = bottom - height - productBounds.y * scale;
  const drawingSide = DRAWING_SIDE * scale;
  const svg = createDrawing(drawing, colour, print).replace(
    `width="${DRAWING_SIDE}" height="${DRAWING_SIDE}"`,
    `x="${drawingX}" y="${drawingY}" width="${drawingSide}" height="${drawingSide}"`,
  );
  const shadow = `<ellipse cx="${centreX}" cy="${bottom}" rx="${width * 0.54}" ry="${width * 0.075}" fill="url(#shadow)"/>`;
  return `${shadow}<g transform="rotate(${angle} ${centreX} ${bottom - height / 2})">${svg}</g>`;
}

/** Draws an item with its centre at the given position. Neither its width nor its height is larger than `maxSize`. */
function drawCentredItem(
  item: ProductDrawing,
  centreX: number,
  centreY: number,
  maxSize: number,
  angle?: number,
) {
  const [drawing] = item;
  const { width, height } = getProductBounds(drawing);
  const areaHeight = maxSize * Math.min(1, height / width);
  const area = { x: centreX - maxSize / 2, y: centreY - areaHeight / 2, width: maxSize, height: areaHeight };
  return drawItem(item, area, angle);
}

/**
 * Returns the background colour for a product: warm white, mixed with the product's colour. `productShare` is the share
 * of the product's colour, from 0 to 1. For pale products, the mixture contains brown instead, because a white product
 * would be invisible on a white background.
 */
function mixBackgroundColour(productColour: string, productShare: number) {
  const [brown, warmWhite] = ['#8F7F70', '#F6F1EA'];
  return mixColours(isPale(productColour) ? brown : productColour, productShare, warmWhite);
}

/** Views of a product photo: from the front, on a disc, rotated, and close up. */
export const VIEWS = ['front', 'stage', 'turned', 'close'] as const;
export type View = (typeof VIEWS)[number];

/** Draws a disc behind an item, in a light shade of the item's colour. */
const drawDisc = ([drawing, colour]: ProductDrawing, centreX: number, centreY: number, radius: number) =>
  `<circle cx="${centreX}" cy="${centreY}" r="${radius}" fill="${mixBackgroundColour(getVisibleColour(drawing, colour), 0.34)}"/>`;

/** Draws an item on a coloured disc with a transparent background, so that it fits pages of any colour. */
export const drawIllustration = (item: ProductDrawing, side: number) => {
  const centre = side / 2;
  return createSvg(
    side,
    side,
    drawDisc(item, centre, centre, side * 0.41) + drawCentredItem(item, centre, centre, side * 0.54),
  );
};

/** Draws a product photo: an item in front of a wall, from one of several views. */
export function drawProductPhoto(item: ProductDrawing, view: View, width: number, height: number) {
  const side = Math.min(width, height);
  const [centreX, centreY] = [width / 2, height / 2];
  const [drawing, productColour] = item;
  const visibleColour = getVisibleColour(drawing, productColour);
  const wall = `<radialGradient id="wall" cx=".5" cy=".38" r=".8"><stop stop-color="${mixBackgroundColour(visibleColour, 0.06)}"/><stop offset="1" stop-color="${mixBackgroundColour(visibleColour, 0.24)}"/></radialGradient><rect width="100%" height="100%" fill="url(#wall)"/>`;
  const drawView: Record<View, () => string> = {
    front: () => drawCentredItem(item, centreX, centreY, side * (width === height ? 0.7 : 0.8)),
    stage: () =>
      drawDisc(item, centreX, centreY, side * 0.41) + drawCentredItem(item, centreX, centreY, side * 0.56),
    turned: () => drawCentredItem(item, centreX, centreY, side * 0.66, -14),
    close: () => drawCentredItem(item, centreX - side * 0.08, centreY + side * 0.06, side * 1.2, 6),
  };
  return createSvg(width, height, wall + drawView[view]());
}

/** Names of the shop colours that a banner can have as its background. */
export const BACKGROUNDS = ['main', 'deep', 'pale', 'accent'] as const;

export interface Banner {
  concept: ConceptKey;
  /** Width in points, as the app shows the banner. The text size depends on it. */
  width: number;
  height: number;
  background: (typeof BACKGROUNDS)[number];
  items: readonly ProductDrawing[];
  title?: string;
  /** The smaller text below the title. */
  subtitle?: string;
  /** Height of the part at the bottom that stays empty, because the app covers it with its own buttons. */
  emptyBottomHeight?: number;
}

/**
 * Positions and sizes of up to three items, as fractions of the area that they share. Items at the back come first,
 * because later items are drawn over them.
 */
type GroupLayout = readonly (readonly [centreX: number, bottom: number, width: number, height: number])[];
const SINGLE_ITEM: GroupLayout = [[0.5, 0.97, 0.94, 0.9]];
const WIDE_LAYOUTS: readonly GroupLayout[] = [
  SINGLE_ITEM,
  [
    [0.3, 0.9, 0.5, 0.84],
    [0.71, 0.98, 0.48, 0.8],
  ],
  [
    [0.5, 0.9, 0.5, 0.88],
    [0.19, 0.98, 0.37, 0.76],
    [0.81, 0.98, 0.37, 0.76],
  ],
];
const SQUARE_LAYOUTS: readonly GroupLayout[] = [
  SINGLE_ITEM,
  [
    [0.66, 0.6, 0.62, 0.58],
    [0.33, 0.97, 0.6, 0.52],
  ],
  [
    [0.5, 0.56, 0.6, 0.54],
    [0.25, 0.97, 0.5, 0.48],
    [0.75, 0.98, 0.5, 0.48],
  ],
];

/** Draws up to three items side by side. If the area isn't wide enough, one item is behind the others. */
function drawItemGroup(items: readonly ProductDrawing[], area: Bounds) {
  const layouts = area.width > area.height * 1.3 ? WIDE_LAYOUTS : SQUARE_LAYOUTS;
  const layout = layouts[Math.min(items.length, layouts.length) - 1] ?? [];
  const drawnItems = layout.map(([centreX, bottom, relativeWidth, relativeHeight], index) => {
    const item = items[index];
    const width = relativeWidth * area.width;
    const height = relativeHeight * area.height;
    const x = area.x + centreX * area.width - width / 2;
    const y = area.y + bottom * area.height - height;
    return item && drawItem(item, { x, y, width, height });
  });
  return drawnItems.join('');
}

/** SVG paths of the shops' symbols, which are logos without the name. */
const SHOP_SYMBOLS = createValuePerConcept(
  (concept) => readShopAsset(concept, 'mark').match(/ d="(.*?)"/)?.[1],
);

/** Draws the shop's symbol behind the items, large and faint. */
function drawShopSymbol({ concept, colours }: Shop, backgroundColour: string, area: Bounds) {
  const side = Math.max(area.width, area.height) * 1.12;
  const x = area.x + (area.width - side) / 2;
  const y = area.y + (area.height - side) / 2;
  // The text can overlap the symbol, so a dark symbol is behind white text, and a light symbol is behind black text. On
  // a pale background, a white symbol would be invisible, so the symbol has the shop's main colour.
  const hasWhiteText = getTextColour(backgroundColour) === '#FFFFFF';
  const colourBehindBlackText = isPale(backgroundColour) ? colours.main : '#fff';
  const colour = hasWhiteText ? '#000' : colourBehindBlackText;
  return `<path transform="translate(${x} ${y}) scale(${side / 100})" d="${SHOP_SYMBOLS[concept]}" fill="${colour}" opacity=".14"/>`;
}

const escapeXml = (text: string) => text.replace(/[&<>"]/g, (letter) => `&#${letter.charCodeAt(0)};`);

/**
 * Breaks a text into lines between its words. Only a line with a single word can be longer than `maxLength` letters.
 */
function breakIntoLines(text: string, maxLength: number) {
  const lines: string[] = [];
  for (const word of text.split(' ').filter(Boolean)) {
    const extendedLine = `${lines.at(-1)} ${word}`;
    if (lines.length && extendedLine.length <= maxLength) lines[lines.length - 1] = extendedLine;
    else lines.push(word);
  }
  return lines;
}

/** Breaks a text into as few lines as possible, all of about the same length. */
function breakIntoEvenLines(text: string, maxLength: number): string[] {
  const lines = breakIntoLines(text, maxLength);
  const canBeShorter = maxLength > 1 && breakIntoLines(text, maxLength - 1).length === lines.length;
  return canBeShorter ? breakIntoEvenLines(text, maxLength - 1) : lines;
}

/** Draws a brand's name as its logo. A light outline keeps it readable on any background. */
export function drawBrandLogo(name: string) {
  const textWidth = name.length * 20;
  return `<svg xmlns="http://www.w3.org/2000/svg" width="${textWidth}" height="60"><text y="42" font-weight="700" font-size="34" textLength="${textWidth}" lengthAdjust="spacingAndGlyphs" fill="#2B2A2E" stroke="#fff" stroke-opacity=".7" stroke-width="5" stroke-linejoin="round" paint-order="stroke">${escapeXml(name)}</text></svg>`;
}

/**
 * Returns the largest font size at which the title fits into two lines. `getMaxLetters` returns how many letters fit
 * into a line.
 */
function findTitleSize(title: string, maxFontSize: number, getMaxLetters: (fontSize: number) => number) {
  let fontSize = maxFontSize;
  const fits = () => {
    const maxLetters = getMaxLetters(fontSize);
    const lines = breakIntoLines(title, maxLetters);
    return lines.length < 3 && lines.every(({ length }) => length <= maxLetters);
  };
  while (!fits()) fontSize *= 0.95;
  return fontSize;
}

interface TextLine {
  text: string;
  fontSize: number;
  lineHeight: number;
  fontWeight: number;
}

/** Draws lines of text below each other. Returns the SVG and the position of its lower edge. */
function drawTextLines(lines: readonly TextLine[], x: number, top: number) {
  let bottom = top;
  const texts = lines.map(({ text, fontSize, lineHeight, fontWeight }) => {
    bottom += lineHeight;
    return `<text x="${x}" y="${bottom - fontSize * 0.2}" font-size="${fontSize}" font-weight="${fontWeight}" letter-spacing="${fontSize * -0.015}">${escapeXml(text)}</text>`;
  });
  return { svg: texts.join(''), bottom };
}

interface TextArea {
  width: number;
  font: string;
  maxTitleSize: number;
}

/** Breaks the banner's text into lines. Reduces the size of a title that is too long. */
function createTextLines(
  title: string,
  subtitle: string,
  { width, font, maxTitleSize }: TextArea,
): TextLine[] {
  // A letter is about half as wide as the font size. The letters of the font Inter are a little wider.
  const letterWidth = font === 'Inter' ? 0.55 : 0.5;
  const getMaxLetters = (fontSize: number) => Math.floor(width / (fontSize * letterWidth));
  const titleSize = findTitleSize(title, maxTitleSize, getMaxLetters);
  const subtitleSize = Math.max(12, maxTitleSize * 0.42);
  return [
    ...breakIntoEvenLines(title, getMaxLetters(titleSize)).map((text) => {
      return { text, fontSize: titleSize, lineHeight: titleSize * 1.05, fontWeight: 800 };
    }),
    ...breakIntoEvenLines(subtitle, getMaxLetters(subtitleSize)).map((text) => {
      return { text, fontSize: subtitleSize, lineHeight: subtitleSize * 1.35, fontWeight: 500 };
    }),
  ];
}

/** Draws a banner. Its text is to the left of the items if the banner is wide enough, or else above them. */
export function drawBanner({
  concept,
  width,
  height: fullHeight,
  background,
  items,
  title = '',
  subtitle = '',
  emptyBottomHeight = 0,
}: Banner) {
  const shop = shops[concept];
  const backgroundColour = shop.colours[background];
  // The text and the items only fill the part of the banner that the app doesn't cover.
  const height = fullHeight - emptyBottomHeight;
  const isTextBesideItems = title !== '' && width > height * 1.6;
  const margin = Math.min(width, height) * 0.09;

  const textArea = isTextBesideItems
    ? { width: width * 0.44, maxTitleSize: Math.min(height * 0.17, width * 0.1) }
    : { width: width - margin * 2, maxTitleSize: width * 0.115 };
  const textLines = createTextLines(title, subtitle, { ...textArea, font: shop.font });
  const textHeight = textLines.reduce((sum, { lineHeight }) => sum + lineHeight, 0);
  const textTop = isTextBesideItems ? (height - textHeight) / 2 : margin * 0.8;
  const text = drawTextLines(textLines, margin, textTop);

  // The items fill the rest of the banner.
  const hasTextAboveItems = title !== '' && !isTextBesideItems;
  const x = isTextBesideItems ? width * 0.52 : margin / 2;
  const y = (hasTextAboveItems ? text.bottom : 0) + margin / 2;
  const itemArea = { x, y, width: width - x - margin / 2, height: height - y - margin / 2 };
  const drawnItems = items.length
    ? drawShopSymbol(shop, backgroundColour, itemArea) + drawItemGroup(items, itemArea)
    : '';
  return createSvg(
    width,
    fullHeight,
    `<rect width="100%" height="100%" fill="${backgroundColour}"/>${drawnItems}<g font-family="${shop.font}" fill="${getTextColour(backgroundColour)}">${text.svg}</g>`,
  );
}
