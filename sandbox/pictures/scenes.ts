/** Composes drawings into the shops' photographs and banners: a tinted ground, soft light, a shadow under each thing. */
import { type ConceptKey, perConcept } from '@/config/settings';
import { type Shop, shopAsset, shops } from '../shops';
import { type Colour, inkOn, isPale, mixColours } from './colours';
import { boundsOf, createDrawing, type Drawing, getVisibleColour } from './drawings';
import type { Bounds } from './paint';
import type { Print } from './prints';

export type Item = readonly [drawing: Drawing, colour: Colour, print?: Print];

const SHADOW =
  '<radialGradient id="shadow"><stop stop-color="#3b2a1e" stop-opacity=".38"/><stop offset=".55" stop-color="#3b2a1e" stop-opacity=".15"/><stop offset="1" stop-color="#3b2a1e" stop-opacity="0"/></radialGradient>';

const createSvg = (width: number, height: number, content: string) =>
  `<svg xmlns="http://www.w3.org/2000/svg" width="${width}" height="${height}" viewBox="0 0 ${width} ${height}"><defs>${SHADOW}</defs>${content}</svg>`;

/** As large as the room allows, in its middle and on its floor. */
function placeItem([drawing, colour, print]: Item, room: Bounds, turn = 0) {
  const own = boundsOf(drawing);
  const scale = Math.min(room.width / own.width, room.height / own.height);
  const middle = room.x + room.width / 2;
  const floor = room.y + room.height;
  const x = middle - (own.x + own.width / 2) * scale;
  const y = floor - (own.y + own.height) * scale;
  const side = 32 * scale;
  const svg = createDrawing(drawing, colour, print).replace(
    'width="32" height="32"',
    `x="${x}" y="${y}" width="${side}" height="${side}"`,
  );
  const width = own.width * scale;
  return `<ellipse cx="${middle}" cy="${floor}" rx="${width * 0.54}" ry="${width * 0.075}" fill="url(#shadow)"/><g transform="rotate(${turn} ${middle} ${floor - (own.height * scale) / 2})">${svg}</g>`;
}

/** In the middle of the place, whatever its shape. */
function placeItemCentred(item: Item, x: number, y: number, size: number, turn?: number) {
  const { width, height } = boundsOf(item[0]);
  const tall = size * Math.min(1, height / width);
  return placeItem(item, { x: x - size / 2, y: y - tall / 2, width: size, height: tall }, turn);
}

/** A little of a colour in the studio's warm white. Before a white wall, white things would be lost. */
const tintWhite = (colour: string, share: number) =>
  mixColours(isPale(colour) ? '#8F7F70' : colour, share, '#F6F1EA');

export const VIEWS = ['front', 'stage', 'turned', 'close'] as const;
export type View = (typeof VIEWS)[number];

const drawDisc = ([drawing, colour]: Item, x: number, y: number, side: number) =>
  `<circle cx="${x}" cy="${y}" r="${side * 0.41}" fill="${tintWhite(getVisibleColour(drawing, colour), 0.34)}"/>`;

/** A thing on a disc, for pages of any colour. */
export const illustration = (item: Item, side: number) =>
  createSvg(
    side,
    side,
    drawDisc(item, side / 2, side / 2, side) + placeItemCentred(item, side / 2, side / 2, side * 0.54),
  );

export function photograph(item: Item, view: View, width: number, height: number) {
  const [x, y, side] = [width / 2, height / 2, Math.min(width, height)];
  const colour = getVisibleColour(item[0], item[1]);
  const wall = `<radialGradient id="wall" cx=".5" cy=".38" r=".8"><stop stop-color="${tintWhite(colour, 0.06)}"/><stop offset="1" stop-color="${tintWhite(colour, 0.24)}"/></radialGradient><rect width="100%" height="100%" fill="url(#wall)"/>`;
  const views: Record<View, () => string> = {
    front: () => placeItemCentred(item, x, y, side * (width === height ? 0.7 : 0.8)),
    stage: () => drawDisc(item, x, y, side) + placeItemCentred(item, x, y, side * 0.56),
    turned: () => placeItemCentred(item, x, y, side * 0.66, -14),
    close: () => placeItemCentred(item, x - side * 0.08, y + side * 0.06, side * 1.2, 6),
  };
  return createSvg(width, height, wall + views[view]());
}

/** The colours of a shop that a banner may stand on. */
export const GROUNDS = ['main', 'deep', 'pale', 'accent'] as const;

export interface Banner {
  concept: ConceptKey;
  /** In points, as it will be shown: small text stays readable. */
  width: number;
  height: number;
  ground: (typeof GROUNDS)[number];
  items: readonly Item[];
  title?: string;
  /** The smaller text under the title. */
  line?: string;
  /** So much of the height stays free at the lower edge, for what the app lays over it. */
  foot?: number;
}

/** Where up to three things stand: their middle, floor, width and height in parts of the room. Those behind come first. */
type GroupLayout = readonly (readonly [middle: number, floor: number, width: number, height: number])[];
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

function placeGroup(items: readonly Item[], room: Bounds) {
  const groups = room.width > room.height * 1.3 ? WIDE_LAYOUTS : SQUARE_LAYOUTS;
  return (groups[Math.min(items.length, groups.length) - 1] ?? [])
    .map(([middle, floor, width, height], at) => {
      const item = items[at];
      const size = { width: width * room.width, height: height * room.height };
      const place = {
        x: room.x + middle * room.width - size.width / 2,
        y: room.y + floor * room.height - size.height,
      };
      return item && placeItem(item, { ...place, ...size });
    })
    .join('');
}

/** The shop's own sign, large and faint behind the things; never so that the text is harder to read. */
const SHOP_MARKS = perConcept((concept) => shopAsset(concept, 'mark').match(/ d="(.*?)"/)?.[1]);
function drawShopMark({ concept, main }: Shop, ground: string, room: Bounds) {
  const side = Math.max(room.width, room.height) * 1.12;
  const x = room.x + (room.width - side) / 2;
  const y = room.y + (room.height - side) / 2;
  const onPale = isPale(ground) ? main : '#fff';
  const colour = inkOn(ground) === '#FFFFFF' ? '#000' : onPale;
  return `<path transform="translate(${x} ${y}) scale(${side / 100})" d="${SHOP_MARKS[concept]}" fill="${colour}" opacity=".14"/>`;
}

const escapeXml = (text: string) => text.replace(/[&<>"]/g, (letter) => `&#${letter.charCodeAt(0)};`);

/** The words of a text in lines of at most so many letters. */
function breakIntoLines(text: string, most: number) {
  const lines: string[] = [];
  for (const word of text.split(' ').filter(Boolean)) {
    const longer = `${lines.at(-1)} ${word}`;
    if (lines.length && longer.length <= most) lines[lines.length - 1] = longer;
    else lines.push(word);
  }
  return lines;
}

/** All about as long as each other. */
function balanceLines(text: string, most: number): string[] {
  const lines = breakIntoLines(text, most);
  return most > 1 && breakIntoLines(text, most - 1).length === lines.length
    ? balanceLines(text, most - 1)
    : lines;
}

/** A brand's name as its logo, with a light edge that lifts it off whatever lies below. */
export function wordmark(name: string) {
  const length = name.length * 20;
  return `<svg xmlns="http://www.w3.org/2000/svg" width="${length}" height="60"><text y="42" font-weight="700" font-size="34" textLength="${length}" lengthAdjust="spacingAndGlyphs" fill="#2B2A2E" stroke="#fff" stroke-opacity=".7" stroke-width="5" stroke-linejoin="round" paint-order="stroke">${escapeXml(name)}</text></svg>`;
}

/** The text stands beside the things where there is width for it, else above them. */
export function banner({ concept, width, ground, items, title = '', line = '', foot = 0, ...full }: Banner) {
  const shop = shops[concept];
  const colour = shop[ground];
  const height = full.height - foot;
  const wide = title !== '' && width > height * 1.6;
  const margin = Math.min(width, height) * 0.09;
  const room = wide ? width * 0.44 : width - margin * 2;

  let size = wide ? Math.min(height * 0.17, width * 0.1) : width * 0.115;
  const small = Math.max(12, size * 0.42);
  // A letter is about half as wide as it is high; Inter's are wider than Figtree's.
  const letter = shop.font === 'Inter' ? 0.55 : 0.5;
  const lettersIn = (height: number) => Math.floor(room / (height * letter));
  const fits = (lines: readonly string[], most: number) =>
    lines.length < 3 && lines.every(({ length }) => length <= most);
  while (!fits(breakIntoLines(title, lettersIn(size)), lettersIn(size))) size *= 0.95;
  const textLines = [
    ...balanceLines(title, lettersIn(size)).map((text) => ({ text, size, step: size * 1.05, weight: 800 })),
    ...balanceLines(line, lettersIn(small)).map((text) => ({
      text,
      size: small,
      step: small * 1.35,
      weight: 500,
    })),
  ];
  const textHeight = textLines.reduce((sum, { step }) => sum + step, 0);
  let y = wide ? (height - textHeight) / 2 : margin * 0.8;
  const texts = textLines.map(({ text, size, step, weight }) => {
    y += step;
    return `<text x="${margin}" y="${y - size * 0.2}" font-size="${size}" font-weight="${weight}" letter-spacing="${size * -0.015}">${escapeXml(text)}</text>`;
  });

  const left = wide ? width * 0.52 : margin / 2;
  const above = (wide || !title ? 0 : y) + margin / 2;
  const stand = { x: left, y: above, width: width - left - margin / 2, height: height - above - margin / 2 };
  const things = items.length ? drawShopMark(shop, colour, stand) + placeGroup(items, stand) : '';
  return createSvg(
    width,
    full.height,
    `<rect width="100%" height="100%" fill="${colour}"/>${things}<g font-family="${shop.font}" fill="${inkOn(colour)}">${texts.join('')}</g>`,
  );
}
