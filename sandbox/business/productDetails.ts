/** Additional information for product pages: dimensions, style notes, sellers and matching products. */
import type { Product } from '../catalogue/products';
import type { Drawing } from '../pictures/drawings';

/**
 * Width, depth and height of large products, by their drawing. Desks have their own dimensions, because they have the
 * same drawing as low tables.
 */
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

/** Returns labels and values for the product page, or undefined if the dimensions aren't known. */
export function dimensionsOf({ item: [drawing], categories: [, , { title }], special }: Product) {
  if (special.vanDelivery === 'made to order') return undefined;
  const dimensions = DIMENSIONS_CM[title === 'Desks' ? 'desk' : drawing];
  if (!dimensions) return undefined;
  const [width, depth, height] = dimensions;
  return [
    ['Width', `${width} cm`],
    ['Depth', `${depth} cm`],
    ['Height', `${height} cm`],
  ];
}

/** Styling tips for each kind of product. */
const STYLE_NOTES: Partial<Record<Product['kind'], string>> = {
  clothes: 'One good pair of earrings is all that it needs.',
  menswear: 'Roll the sleeves once, not twice. White sneakers do the rest.',
  draped: 'Let it be the loudest thing you wear: plain blouse, small jewellery.',
  furniture: 'Give it a hand’s breadth of air to the wall, and a lamp at its side.',
};
export const styleNoteOf = ({ kind, description }: Product) => (description ? (STYLE_NOTES[kind] ?? '') : '');

/**
 * Returns the seller's name, or an empty text if the shop itself sells the product. Every seventh style is sold by its
 * brand.
 */
export const sellerOf = ({ style, brand }: Product) =>
  Number(style) % 7 ? '' : `${brand} Retail Private Limited`;

export const getSpecifications = ({ material, care, colour, brand, code }: Product) => [
  ['Brand', brand],
  ['Colour', colour],
  ['Material', material],
  ['Care', care],
  ['Product code', code],
];

/**
 * Returns products that complete the look: one from each of the other sub-categories in the same department. Only every
 * third style has such products, besides the samples for this feature.
 */
export function findMatchingProducts(product: Product, allProducts: readonly Product[]) {
  if (!product.special.completesLook && Number(product.style) % 3) return [];
  const [department, , subCategory] = product.categories;
  const candidates = allProducts.filter(
    ({ categories, special }) =>
      categories[0] === department && categories[2] !== subCategory && !special.isGiftCard,
  );
  const isFirstOfSubCategory = ({ categories }: Product, index: number) =>
    candidates.findIndex((candidate) => candidate.categories[2] === categories[2]) === index;
  return candidates.filter(isFirstOfSubCategory).slice(0, 6);
}
