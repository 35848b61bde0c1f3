/** What a product page tells beyond the catalogue's own facts. */
import type { Product } from '../catalogue/products';
import type { Drawing } from '../pictures/drawings';

/** Width, depth and height in centimetres, of what comes in one size. Desks are drawn as tables, but stand higher. */
const DIMENSIONS_CM: Partial<Record<Drawing | 'desk', readonly [number, number, number]>> = {
  sofa: [208, 88, 84],
  loveseat: [152, 88, 84],
  chair: [62, 66, 88],
  table: [110, 60, 45],
  desk: [110, 60, 75],
  wardrobe: [180, 60, 210],
  cabinet: [45, 45, 65],
  mirror: [60, 4, 90],
  tent: [120, 120, 140],
  bicycle: [95, 42, 62],
};

/** In the order of telling; undefined for what isn't measured. */
export function dimensionsOf({ item: [drawing], categories: [, , { title }], special }: Product) {
  if (special.delivery === 'own van, made to order') return undefined;
  const [width, depth, height] = DIMENSIONS_CM[title === 'Desks' ? 'desk' : drawing] ?? [];
  return (
    width && [
      ['Width', `${width} cm`],
      ['Depth', `${depth} cm`],
      ['Height', `${height} cm`],
    ]
  );
}

const STYLE_NOTES: Partial<Record<Product['kind'], string>> = {
  clothes: 'One good pair of earrings is all that it needs.',
  menswear: 'Roll the sleeves once, not twice. White sneakers do the rest.',
  draped: 'Let it be the loudest thing you wear: plain blouse, small jewellery.',
  furniture: 'Give it a hand’s breadth of air to the wall, and a lamp at its side.',
};
export const styleNoteOf = ({ kind, description }: Product) => (description ? (STYLE_NOTES[kind] ?? '') : '');

/** Some makers send what they sell themselves. */
export const sellerOf = ({ style, brand }: Product) =>
  Number(style) % 7 ? '' : `${brand} Retail Private Limited`;

export const factsOf = ({ material, care, colour, brand, code }: Product) => [
  ['Brand', brand],
  ['Colour', colour],
  ['Material', material],
  ['Care', care],
  ['Product code', code],
];

/** Things of the same department that go with it: other kinds, one of each. */
export function lookOf(product: Product, sold: readonly Product[]) {
  if (!product.special.completesLook && Number(product.style) % 3) return [];
  const [department, , own] = product.categories;
  const others = sold.filter(
    ({ categories, special }) => categories[0] === department && categories[2] !== own && !special.isGiftCard,
  );
  return others
    .filter(({ categories }, at) => others.findIndex((one) => one.categories[2] === categories[2]) === at)
    .slice(0, 6);
}
