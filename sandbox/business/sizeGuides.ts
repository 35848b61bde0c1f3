/** Size guides: tables with the measurements for each size. */
import type { Product } from '../catalogue/products';

interface SizeChart {
  /** The app requests the size guide with this code, followed by `PAGE_SUFFIX` if it needs a whole page. */
  code: string;
  title: string;
  advice: string;
  columns: readonly string[];
  /** Measurements by size, in the order of the columns. */
  rows: Readonly<Record<string, readonly (string | number)[]>>;
}

const SIZE_CHARTS: readonly SizeChart[] = [
  {
    code: 'LETTERS',
    title: 'Body measurements in inches',
    advice:
      'Measure over light clothes, with the tape snug but not tight. Between two sizes, take the larger one.',
    columns: ['Chest', 'Waist', 'Hips'],
    rows: {
      XS: [32, 26, 35],
      S: [34, 28, 37],
      M: [36, 30, 39],
      L: [38, 32, 41],
      XL: [41, 35, 44],
      XXL: [44, 38, 47],
      '1X': [46, 40, 49],
      '2X': [49, 43, 52],
      '3X': [52, 46, 55],
      '4X': [55, 49, 58],
    },
  },
  {
    code: 'WAIST',
    title: 'Body measurements in inches',
    advice: 'Measure where you wear your trousers. Between two sizes, take the larger one.',
    columns: ['Waist', 'Hips', 'Inseam'],
    rows: {
      28: [28, 36, 30],
      30: [30, 38, 31],
      32: [32, 40, 31],
      34: [34, 42, 32],
      36: [36, 44, 32],
      38: [38, 46, 32],
    },
  },
  {
    code: 'SHOES',
    title: 'Foot length in centimetres',
    advice:
      'Measure in the evening, from the heel to the longest toe. Between two sizes, take the larger one.',
    columns: ['EU', 'Foot length'],
    rows: {
      'UK 4': [37, 23.5],
      'UK 5': [38, 24.2],
      'UK 6': [39, 25],
      'UK 7': [41, 25.8],
      'UK 8': [42, 26.6],
      'UK 9': [43, 27.5],
      'UK 10': [44, 28.3],
    },
  },
  {
    code: 'KIDSSHOES',
    title: 'Foot length in centimetres',
    advice: 'Measure the longer foot, standing, and add a centimetre to grow into.',
    columns: ['EU', 'Foot length'],
    rows: {
      C7: [24, 14.2],
      C8: [25, 15],
      C9: [26, 15.9],
      C10: [28, 16.7],
      C11: [29, 17.6],
      C12: [30, 18.4],
      'UK 1': [33, 20.1],
    },
  },
  {
    code: 'KIDS',
    title: 'Body measurements in centimetres',
    advice: 'Go by height rather than age. Between two sizes, take the larger one.',
    columns: ['Height', 'Chest', 'Waist'],
    rows: {
      '2-3Y': ['92–98', 55, 52],
      '4-5Y': ['104–110', 58, 54],
      '6-7Y': ['116–122', 62, 57],
      '8-9Y': ['128–134', 67, 60],
      '10-11Y': ['140–146', 73, 64],
      '12-13Y': ['152–158', 79, 68],
    },
  },
  {
    code: 'BABY',
    title: 'For babies of',
    advice: 'Go by weight rather than age: babies differ, and grow fast.',
    columns: ['Height', 'Weight'],
    rows: {
      '0-3M': ['up to 60 cm', 'up to 5.5 kg'],
      '3-6M': ['60–66 cm', '5.5–7.5 kg'],
      '6-9M': ['66–71 cm', '7.5–9 kg'],
      '9-12M': ['71–76 cm', '9–10 kg'],
      '12-18M': ['76–83 cm', '10–11.5 kg'],
      '18-24M': ['83–90 cm', '11.5–13 kg'],
    },
  },
  {
    code: 'BED',
    title: 'In centimetres',
    advice: 'Measure the mattress, not the frame.',
    columns: ['Mattress', 'Sheet'],
    rows: {
      Single: ['90 × 190', '150 × 225'],
      Queen: ['150 × 190', '225 × 250'],
      King: ['180 × 200', '270 × 275'],
    },
  },
];

/** Ending of the code with which the app requests a size guide as a whole page instead of a table. */
const PAGE_SUFFIX = '-PAGE';

const findSizeChart = ({ sizes: [firstSize] }: Product) =>
  SIZE_CHARTS.find(({ rows }) => firstSize && firstSize.size in rows);

/** Returns the code with which the app requests a product's size guide, or an empty text if there is none. */
export function getSizeGuideCode(product: Product) {
  const chart = findSizeChart(product);
  if (!chart) return '';
  const hasOwnPage = product.special.sizeGuide === 'page';
  return hasOwnPage ? chart.code + PAGE_SUFFIX : chart.code;
}

/** Returns the measurements of each size as text, such as "Chest 36, Waist 30, Hips 39". */
export const describeSizes = (product: Product) => {
  const chart = findSizeChart(product);
  return product.sizes.flatMap(({ size }) => {
    const row = chart?.rows[size];
    if (!row) return [];
    const measurements = chart.columns.map((column, index) => `${column} ${row[index]}`);
    return { size, text: measurements.join(', ') };
  });
};

const TABLE_STYLE = `table{border-collapse:collapse}th,td{border:1px solid #d9d9de;padding:10px 8px;text-align:center}th{background:#f4f4f6}`;

function renderSizeTable({ title, advice, columns, rows }: SizeChart) {
  const headerCells = ['Size', ...columns].map((column) => `<th>${column}</th>`).join('');
  const tableRows = Object.entries(rows).map(([size, measurements]) => {
    const cells = measurements.map((measurement) => `<td>${measurement}</td>`).join('');
    return `<tr><th>${size}</th>${cells}</tr>`;
  });
  const table = `<table><tr>${headerCells}</tr>${tableRows.join('')}</table>`;
  return `<style>${TABLE_STYLE}</style><h2>${title}</h2>${table}<p>${advice}</p>`;
}

/** Renders a size guide as HTML: a table or a whole page. Returns undefined for an unknown code. */
export function renderSizeGuide(code: string) {
  const chart = SIZE_CHARTS.find((sizeChart) => sizeChart.code === code.replace(PAGE_SUFFIX, ''));
  if (!chart) return undefined;
  const isWholePage = code.endsWith(PAGE_SUFFIX);
  if (!isWholePage) return renderSizeTable(chart);
  return `<!doctype html><html lang="en"><head><meta charset="utf-8"><meta name="viewport" content="width=device-width"><title>Size guide</title></head><body style="font:15px/1.5 system-ui,sans-serif;margin:16px"><h1>Find your size</h1>${renderSizeTable(chart)}</body></html>`;
}
