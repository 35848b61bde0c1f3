/** Products that no listing shows: paid memberships, and the carry bags that shoppers can buy in stores. */
import type { ConceptKey } from '@/config/settings';
import type { ProductDrawing } from '../images/scenes';
import { getProductImageUrl } from '../services/images';
import { shops } from '../shops';
import type { Product } from './products';

type UnlistedProductFields = Pick<
  Product,
  'code' | 'name' | 'price' | 'material' | 'description' | 'special'
>;

/** Creates a product with a single size. Its rank, rating and age don't matter, because no listing shows it. */
function createUnlistedProduct(
  concept: ConceptKey,
  categoryId: string,
  drawing: ProductDrawing,
  size: string,
  fields: UnlistedProductFields,
): Product {
  const category = { id: categoryId, title: fields.name, children: [] };
  return {
    ...fields,
    style: fields.code,
    concept,
    brand: shops[concept].name,
    categories: [category, category, category],
    kind: 'utility',
    drawing,
    colour: '',
    wasPrice: fields.price,
    sizes: [{ code: fields.code, size, stock: 100 }],
    rating: 0,
    reviewCount: 0,
    care: '',
    age: 100,
    rank: 1000,
    imageUrls: [getProductImageUrl(drawing, 'front')],
  };
}

function createMembershipProduct(concept: ConceptKey, code: string, price: number) {
  const { name, membershipName } = shops[concept];
  return createUnlistedProduct(concept, 'membership', ['memberCard', 'multicolour'], 'One year', {
    code,
    name: `${name} ${membershipName} membership`,
    price,
    material: 'For a year from the day of the order',
    description: `Lower prices and free delivery at ${name}, all year.`,
    special: { isMembership: true, limit: 1 },
  });
}

export const memberships: readonly Product[] = [
  createMembershipProduct('auralis', '190001', 499),
  createMembershipProduct('torvo', '290001', 199),
  createMembershipProduct('nesterra', '390001', 299),
];

/** Size, dimensions and price in rupees of each carry bag. */
const CARRY_BAG_SIZES = [
  ['Small', '25 × 30 cm', 5],
  ['Medium', '35 × 40 cm', 8],
  ['Large', '45 × 50 cm', 12],
] as const;

export const carryBags = (Object.keys(shops) as ConceptKey[]).flatMap((concept, shopIndex) =>
  CARRY_BAG_SIZES.map(([size, dimensions, price], sizeIndex) =>
    createUnlistedProduct(concept, 'carry-bag', ['shoppingBags', 'multicolour'], size, {
      code: `${shopIndex + 1}9100${sizeIndex + 1}`,
      name: `Carry bag, ${size.toLowerCase()}`,
      price,
      // Product pages have no row for dimensions, so they show them as the material.
      material: dimensions,
      description: 'Made of paper.',
      special: { isCarryBag: true, dimensions },
    }),
  ),
);
