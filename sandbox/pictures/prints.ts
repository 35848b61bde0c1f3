/**
 * Patterns for fabrics, such as stripes, as SVG shapes. They cover a whole drawing, which is 32 units wide and high.
 */

/** Repeats a shape from one edge of the drawing to the other. `step` is the distance between two shapes. */
const repeat = (step: number, draw: (position: number, index: number) => string) =>
  Array.from({ length: Math.ceil(32 / step) + 1 }, (_, index) => draw(index * step, index)).join('');

const drawVerticalStripes = (step: number, width: number) =>
  repeat(step, (x) => `<path d="M${x - width / 2} 0h${width}v32h-${width}z"/>`);
const drawHorizontalStripes = (step: number, width: number) =>
  repeat(step, (y) => `<path d="M0 ${y - width / 2}h32v${width}h-32z"/>`);

/** Repeats a shape over the whole drawing. Every second row is shifted by half a step. */
const scatter = (step: number, draw: (x: number, y: number) => string) =>
  repeat(step, (y, row) => repeat(step, (x) => draw(row % 2 ? x + step / 2 : x, y)));

const PETALS = [0, 72, 144, 216, 288]
  .map((turn) => `<ellipse cy="-.62" rx=".42" ry=".56" transform="rotate(${turn})"/>`)
  .join('');
const drawFlower = (x: number, y: number) =>
  `<g transform="translate(${x} ${y}) rotate(${x * 20}) scale(${0.7 + ((x * 7 + y) % 3) / 6})">${PETALS}<circle r=".34" fill="#F6C944"/></g>`;

export const PRINTS = {
  striped: drawVerticalStripes(1.9, 0.42),
  /** Horizontal stripes. */
  hooped: drawHorizontalStripes(2.6, 1),
  checked: `<g opacity=".55">${drawVerticalStripes(3.2, 1)}${drawHorizontalStripes(3.2, 1)}</g>`,
  dotted: scatter(1.7, (x, y) => `<circle cx="${x}" cy="${y}" r=".3"/>`),
  flowered: `<g transform="rotate(12 16 16)">${scatter(3.7, drawFlower)}</g>`,
} as const;

export type Print = keyof typeof PRINTS;
export const isPrint = (name: string): name is Print => Object.hasOwn(PRINTS, name);
