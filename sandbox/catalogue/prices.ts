/** What a product costs, and whom. */
import type { Shopper } from '../shoppers';
import type { Product } from './products';

export const employeePrice = ({ price }: Product) => Math.round(price * 0.85);

export function priceFor(product: Product, shopper?: Shopper) {
  const { price, memberPrice = price, concept } = product;
  return Math.min(
    price,
    shopper?.memberOf.includes(concept) ? memberPrice : price,
    shopper?.isEmployee ? employeePrice(product) : price,
  );
}

/** Works on everything that isn't reduced yet. */
export const COUPON = { code: 'FULLPRICE10', percent: 10 } as const;
export const withCoupon = (price: number) => Math.round(price * (1 - COUPON.percent / 100));
export const takesCoupon = ({ price, wasPrice }: Product) => price === wasPrice;
