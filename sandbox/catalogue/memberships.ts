/** The paid memberships. They are sold like products, but stand in no list. */
import type { ConceptKey } from '@/config/settings';
import type { Item } from '../pictures/scenes';
import { productPicture } from '../services/pictures';
import { shops } from '../shops';
import type { Product } from './products';

const category = { id: 'membership', title: 'Membership', children: [] };
const item: Item = ['memberCard', 'multicolour'];

function membershipOf(concept: ConceptKey, code: string, price: number): Product {
  const { name, programme } = shops[concept];
  return {
    code,
    style: code,
    concept,
    name: `${name} ${programme} membership`,
    brand: name,
    categories: [category, category, category],
    kind: 'utility',
    item,
    colour: '',
    price,
    wasPrice: price,
    sizes: [{ code, size: 'One year', stock: 100 }],
    rating: 0,
    reviews: 0,
    material: 'For a year from the day of the order',
    care: '',
    description: `Lower prices and free delivery at ${name}, all year.`,
    age: 100,
    rank: 1000,
    pictures: [productPicture(item, 'front')],
    special: { isMembership: true, limit: 1 },
  };
}

export const memberships: readonly Product[] = [
  membershipOf('auralis', '190001', 499),
  membershipOf('torvo', '290001', 199),
  membershipOf('nesterra', '390001', 299),
];
