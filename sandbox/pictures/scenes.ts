/** Composes drawings into the shops' photographs and banners: a tinted ground, soft light, a shadow under each thing. */
import type { ConceptKey } from '@/config/settings';
import { shops } from '../shops';
import { type Colour, inkOn, mix } from './colours';
import { type Drawing, draw, shownColour } from './drawings';

export type Item = readonly [drawing: Drawing, colour: Colour];

interface Place {
  /** The middle, and the size. */
  x: number;
  y: number;
  size: number;
  /** In degrees. */
  turn?: number;
}

const SHADOW =
  '<radialGradient id="shadow"><stop stop-color="#3b2a1e" stop-opacity=".34"/><stop offset=".55" stop-color="#3b2a1e" stop-opacity=".13"/><stop offset="1" stop-color="#3b2a1e" stop-opacity="0"/></radialGradient>';

const canvas = (width: number, height: number, content: string) =>
  `<svg xmlns="http://www.w3.org/2000/svg" width="${width}" height="${height}" viewBox="0 0 ${width} ${height}"><defs>${SHADOW}</defs>${content}</svg>`;

function placed([drawing, colour]: Item, { x, y, size, turn = 0 }: Place) {
  // Drawings side by side in one file must not share the names of their gradients.
  const own = `${drawing}${Math.round(x)}-`;
  const svg = draw(drawing, colour)
    .replace(/(\bid="|url\(#)/g, `$1${own}`)
    .replace(
      'width="32" height="32"',
      `x="${x - size / 2}" y="${y - size / 2}" width="${size}" height="${size}"`,
    );
  return `<ellipse cx="${x}" cy="${y + size * 0.47}" rx="${size * 0.42}" ry="${size * 0.07}" fill="url(#shadow)"/><g transform="rotate(${turn} ${x} ${y})">${svg}</g>`;
}

/** A little of a colour in the studio's warm white. */
const tint = (colour: string, share: number) => mix(colour, share, '#F6F1EA');

export const VIEWS = ['front', 'stage', 'turned', 'close'] as const;
export type View = (typeof VIEWS)[number];

const stage = (item: Item, x: number, y: number, side: number) =>
  `<circle cx="${x}" cy="${y}" r="${side * 0.41}" fill="${tint(shownColour(...item), 0.34)}"/>`;

/** A thing on a disc, for pages of any colour. */
export const illustration = (item: Item, side: number) =>
  canvas(
    side,
    side,
    stage(item, side / 2, side / 2, side) + placed(item, { x: side / 2, y: side * 0.53, size: side * 0.62 }),
  );

export function photograph(item: Item, view: View, width: number, height: number) {
  const [x, y, side] = [width / 2, height / 2, Math.min(width, height)];
  const colour = shownColour(...item);
  const wall = `<radialGradient id="wall" cx=".5" cy=".38" r=".8"><stop stop-color="${tint(colour, 0.05)}"/><stop offset="1" stop-color="${tint(colour, 0.2)}"/></radialGradient><rect width="100%" height="100%" fill="url(#wall)"/>`;
  const places: Record<View, Place> = {
    front: { x, y, size: side * 0.76 },
    stage: { x, y: y + side * 0.03, size: side * 0.62 },
    turned: { x, y, size: side * 0.72, turn: -14 },
    close: { x: x - side * 0.08, y: y + side * 0.12, size: side * 1.35, turn: 6 },
  };
  return canvas(
    width,
    height,
    wall + (view === 'stage' ? stage(item, x, y, side) : '') + placed(item, places[view]),
  );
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

/** Where one, two or three things stand in a square, in parts of its side. */
const GROUPS = [
  [[0.5, 0.5, 0.92]],
  [
    [0.7, 0.34, 0.58],
    [0.3, 0.64, 0.56],
  ],
  [
    [0.5, 0.29, 0.56],
    [0.25, 0.68, 0.52],
    [0.75, 0.7, 0.5],
  ],
] as const;

const escaped = (text: string) => text.replace(/[&<>"]/g, (letter) => `&#${letter.charCodeAt(0)};`);

/** The words of a text in lines that fit; a letter is about half as wide as it is high. */
function linesOf(text: string, room: number, size: number) {
  const lines: string[] = [];
  for (const word of text.split(' ').filter(Boolean)) {
    const longer = `${lines.at(-1)} ${word}`;
    if (lines.length && longer.length * size * 0.48 <= room) lines[lines.length - 1] = longer;
    else lines.push(word);
  }
  return lines;
}

/** A brand's name as its logo. */
export function wordmark(name: string) {
  const width = name.length * 20 + 36;
  return `<svg xmlns="http://www.w3.org/2000/svg" width="${width}" height="60"><rect width="100%" height="100%" rx="8" fill="#fff"/><text x="18" y="42" font-weight="700" font-size="34" textLength="${width - 36}" lengthAdjust="spacingAndGlyphs" fill="#2B2A2E">${escaped(name)}</text></svg>`;
}

/** The text stands beside the things where there is width for it, else above them. */
export function banner({ concept, width, ground, items, title = '', line = '', foot = 0, ...full }: Banner) {
  const colour = shops[concept][ground];
  const height = full.height - foot;
  const wide = title !== '' && width > height * 1.25;
  const margin = Math.min(width, height) * 0.09;
  const room = wide ? width * 0.47 : width - margin * 2;

  const size = wide ? Math.min(height * 0.16, width * 0.1) : width * 0.115;
  const small = Math.max(12, size * 0.44);
  const titleLines = linesOf(title, room, size);
  const textLines = [
    ...titleLines.map((text) => ({ text, size, step: size * 1.05, opacity: 1 })),
    ...linesOf(line, room, small).map((text) => ({ text, size: small, step: small * 1.3, opacity: 0.88 })),
  ];
  const textHeight = textLines.reduce((sum, { step }) => sum + step, 0);
  let y = wide ? (height - textHeight) / 2 : margin * 0.8;
  const texts = textLines.map(({ text, size, step, opacity }) => {
    y += step;
    return `<text x="${margin}" y="${y - size * 0.2}" font-size="${size}" letter-spacing="${size * -0.015}" opacity="${opacity}">${escaped(text)}</text>`;
  });

  const above = wide || !title ? 0 : y;
  // Without a text, the picture lies behind something else, and its edges may be cut.
  const side = wide ? Math.min(height, width / 2) : Math.min(width, height - above) * (title ? 0.98 : 0.84);
  const left = wide ? width - side : (width - side) / 2;
  const middle = above + (height - above) / 2;
  const rings = (items.length ? [0.47, 0.36] : []).map(
    (radius) =>
      `<circle cx="${left + side / 2}" cy="${middle}" r="${side * radius}" fill="#fff" opacity=".16"/>`,
  );
  const places = GROUPS[Math.min(items.length, GROUPS.length) - 1] ?? [];
  const things = places.map(([x, y, part], at) => {
    const item = items[at];
    return item && placed(item, { x: left + x * side, y: middle + (y - 0.5) * side, size: part * side });
  });
  return canvas(
    width,
    full.height,
    `<rect width="100%" height="100%" fill="${colour}"/>${rings.join('')}${things.join('')}<g font-weight="700" fill="${inkOn(colour)}">${texts.join('')}</g>`,
  );
}
