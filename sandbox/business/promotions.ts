/** Why a product costs this shopper what it does, and what could still make it cheaper. */
import type { Product } from '../catalogue/products';
import { shops } from '../shops';
import type { Buyer } from './membership';
import { COUPON, getComboSaving, priceFor, takesCoupon, withCoupon } from './prices';

interface Reduction {
  kind: 'everyone' | 'staff' | 'members';
  percent: number;
  price: number;
}

/** The one that the price comes from, if it is reduced. */
export function reductionsOf(product: Product, shopper?: Buyer): Reduction[] {
  const { mrp, value, membership } = priceFor(product, shopper);
  if (value === mrp) return [];
  const kind = membership ? 'members' : value < product.price ? 'staff' : 'everyone';
  return [{ kind, percent: Math.floor((1 - value / mrp) * 100), price: value }];
}

export interface Offer {
  code: string;
  title: string;
  text: string;
  /** What one piece would cost with it. */
  price: number;
  /** Where the products are that it counts for; the search finds them by its title, too. */
  path?: string;
}

/** Within the shopper's reach. */
export function offersFor(product: Product, shopper?: Buyer): Offer[] {
  const { value } = priceFor(product, shopper);
  const { concept, memberPrice } = product;
  const { programme } = shops[concept];
  const offers: Offer[] = [];
  if (takesCoupon(product)) {
    offers.push({
      code: COUPON.code,
      title: COUPON.title,
      text: `Enter ${COUPON.code} in your basket.`,
      price: withCoupon(value),
    });
  }
  if (memberPrice && memberPrice < value && !shopper?.memberOf.includes(concept)) {
    offers.push({
      code: `${programme?.toUpperCase()}PRICE`,
      title: `${programme} members pay less`,
      text: `Join ${programme}, and it counts for this order too.`,
      price: memberPrice,
      path: '/enroll/membership',
    });
  }
  return offers;
}

export function comboOf(product: Product, shopper?: Buyer): Offer | undefined {
  const { value } = priceFor(product, shopper);
  const saving = getComboSaving(product, value, 2);
  return saving
    ? {
        code: 'PAIR50',
        title: 'The second one at half the price',
        text: 'Put two of the same into your basket, and the second one costs half.',
        price: Math.round((2 * value - saving) / 2),
        path: `/c/${product.categories[2].id}`,
      }
    : undefined;
}

/** Nothing that is still to be had makes it cheaper. */
export function isBestPrice(product: Product, shopper?: Buyer) {
  const { value, mrp } = priceFor(product, shopper);
  return value < mrp && !offersFor(product, shopper).length;
}
