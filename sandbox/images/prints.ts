/** Patterns for fabrics, such as stripes, as SVG shapes. They cover a whole drawing. */

/** Width and height of each drawing, in SVG units. The product in it is usually smaller. */
export const DRAWING_SIDE = 32;

/** Repeats a shape from one edge of the drawing to the other. */
const repeatShape = (distance: number, draw: (position: number, index: number) => string) =>
  Array.from({ length: Math.ceil(DRAWING_SIDE / distance) + 1 }, (_, index) =>
    draw(index * distance, index),
  ).join('');

const drawVerticalStripes = (distance: number, width: number) =>
  repeatShape(distance, (x) => `<path d="M${x - width / 2} 0h${width}v${DRAWING_SIDE}h-${width}z"/>`);
const drawHorizontalStripes = (distance: number, width: number) =>
  repeatShape(distance, (y) => `<path d="M0 ${y - width / 2}h${DRAWING_SIDE}v${width}h-${DRAWING_SIDE}z"/>`);

/** Repeats a shape in rows over the whole drawing. Every second row is shifted by half the distance. */
const repeatInStaggeredRows = (distance: number, draw: (x: number, y: number) => string) =>
  repeatShape(distance, (y, row) => {
    const shift = row % 2 ? distance / 2 : 0;
    return repeatShape(distance, (x) => draw(x + shift, y));
  });

const PETALS = [0, 72, 144, 216, 288]
  .map((angle) => `<ellipse cy="-.62" rx=".42" ry=".56" transform="rotate(${angle})"/>`)
  .join('');
/** Draws a flower. Its angle and size depend on its position, so that the flowers don't all look the same. */
function drawFlower(x: number, y: number) {
  const angle = x * 20;
  const scale = 0.7 + ((x * 7 + y) % 3) / 6;
  return `<g transform="translate(${x} ${y}) rotate(${angle}) scale(${scale})">${PETALS}<circle r=".34" fill="#F6C944"/></g>`;
}

export const PRINTS = {
  /** Vertical stripes. */
  striped: drawVerticalStripes(1.9, 0.42),
  /** Horizontal stripes. */
  hooped: drawHorizontalStripes(2.6, 1),
  checked: `<g opacity=".55">${drawVerticalStripes(3.2, 1)}${drawHorizontalStripes(3.2, 1)}</g>`,
  dotted: repeatInStaggeredRows(1.7, (x, y) => `<circle cx="${x}" cy="${y}" r=".3"/>`),
  flowered: `<g transform="rotate(12 16 16)">${repeatInStaggeredRows(3.7, drawFlower)}</g>`,
} as const;

export type Print = keyof typeof PRINTS;
export const isPrint = (name: string): name is Print => Object.hasOwn(PRINTS, name);
