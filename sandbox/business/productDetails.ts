/** Additional information for product pages: dimensions, style notes, sellers and matching products. */
import type { Product } from '../catalogue/products';
import type { Drawing } from '../images/drawings';

/** Width, depth and height of large products, by their drawing. */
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

/**
 * Returns the rows of the product page's table of dimensions, each with a label and a value. Returns undefined if the
 * dimensions aren't known.
 */
export function getDimensions({ drawing: [drawingName], categories, special }: Product) {
  const isMadeToOrder = special.vanDelivery === 'made to order';
  if (isMadeToOrder) return undefined;
  const [, , subCategory] = categories;
  // Desks have the same drawing as low tables, but are higher.
  const isDesk = subCategory.title === 'Desks';
  const dimensions = DIMENSIONS_CM[isDesk ? 'desk' : drawingName];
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
export const getStyleNote = ({ kind, description }: Product) =>
  description ? (STYLE_NOTES[kind] ?? '') : '';

/** Returns the seller's name, or an empty text if the shop is the seller. */
export function getSellerName({ style, brand }: Product) {
  // In the sandbox, every seventh style is sold by its brand.
  const isSoldByBrand = Number(style) % 7 === 0;
  return isSoldByBrand ? `${brand} Retail Private Limited` : '';
}

export const getSpecifications = ({ material, care, colour, brand, code }: Product) => [
  ['Brand', brand],
  ['Colour', colour],
  ['Material', material],
  ['Care', care],
  ['Product code', code],
];

/** Returns up to six products that complete the look, each from another sub-category of the same department. */
export function findMatchingProducts(product: Product, allProducts: readonly Product[]) {
  // In the sandbox, only every third style and the samples for this feature have matching products.
  const hasMatchingProducts = product.special.completesLook || Number(product.style) % 3 === 0;
  if (!hasMatchingProducts) return [];
  const [department, , ownSubCategory] = product.categories;
  const candidates = allProducts.filter(
    ({ categories, special }) =>
      categories.includes(department) && !categories.includes(ownSubCategory) && !special.isGiftCard,
  );
  const subCategories = new Set(candidates.map(({ categories: [, , subCategory] }) => subCategory));
  return [...subCategories]
    .slice(0, 6)
    .flatMap((subCategory) => candidates.find(({ categories }) => categories.includes(subCategory)) ?? []);
}
