/** What a product costs, and whom. */
import { isGoods, type Product } from '../catalogue/products';
import type { Buyer } from './membership';

/** Gift cards are worth what they cost. */
export const employeePrice = (product: Product) =>
  isGoods(product) ? Math.round(product.price * 0.85) : product.price;

export interface Price {
  /** On the label, before any discount. */
  mrp: number;
  /** What this shopper pays. */
  value: number;
  /** How much of the difference only members get; the rest is everyone's, or the staff's. */
  membership: number;
}

/** Discounts don't add up: the best one counts. */
export function priceFor(product: Product, shopper?: Buyer): Price {
  const { price, wasPrice: mrp, memberPrice, concept } = product;
  const usual = shopper?.isEmployee ? employeePrice(product) : price;
  const value = shopper?.memberOf.includes(concept) ? Math.min(usual, memberPrice ?? usual) : usual;
  return { mrp, value, membership: usual - value };
}

/** Works on everything that isn't reduced yet. */
export const COUPON = { code: 'FULLPRICE10', percent: 10, title: 'Extra 10% off with FULLPRICE10' } as const;
export const withCoupon = (price: number) => Math.round(price * (1 - COUPON.percent / 100));
export const takesCoupon = (product: Product) => product.price === product.wasPrice && isGoods(product);

/** Saved on so many pieces of a product whose second piece costs half. */
export const getComboSaving = ({ special }: Product, price: number, quantity: number) =>
  special.isCombo ? Math.floor(quantity / 2) * Math.round(price / 2) : 0;

/** A point for every full ₹100. */
export const pointsFor = (price: number) => Math.floor(price / 100);
