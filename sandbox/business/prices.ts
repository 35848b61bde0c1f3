/** Product prices, which depend on the shopper. */
import { isRegularProduct, type Product } from '../catalogue/products';
import type { Buyer } from './membership';

/** Returns the price for employees, who get 15% off everything except gift cards, memberships and carry bags. */
export const getEmployeePrice = (product: Product) =>
  isRegularProduct(product) ? Math.round(product.price * 0.85) : product.price;

export interface Price {
  /** Maximum retail price, before any discount. */
  mrp: number;
  /** Price for this shopper. */
  value: number;
  /** Part of the discount that the shopper only gets because they are a member. */
  memberDiscount: number;
}

/** Returns the price for a shopper. If several discounts apply, only the best one counts. */
export function getPrice(product: Product, shopper?: Buyer): Price {
  const { price, wasPrice: mrp, memberPrice, concept } = product;
  const priceWithoutMembership = shopper?.isEmployee ? getEmployeePrice(product) : price;
  const isMember = shopper?.memberOf.includes(concept);
  const value = isMember
    ? Math.min(priceWithoutMembership, memberPrice ?? priceWithoutMembership)
    : priceWithoutMembership;
  return { mrp, value, memberDiscount: priceWithoutMembership - value };
}

/** Promo code for products at full price. */
export const COUPON = { code: 'FULLPRICE10', percent: 10, title: 'Extra 10% off with FULLPRICE10' } as const;
export const getCouponPrice = (price: number) => Math.round(price * (1 - COUPON.percent / 100));
export const isCouponApplicable = (product: Product) =>
  product.price === product.wasPrice && isRegularProduct(product);

/** Returns the saving on a number of pieces if the product is a combo, whose every second piece is half price. */
export const getComboSaving = ({ special }: Product, price: number, quantity: number) =>
  special.isCombo ? Math.floor(quantity / 2) * Math.round(price / 2) : 0;

/** Returns the reward points that an amount in rupees earns: one for every full ₹100. */
export const getEarnedPoints = (amount: number) => Math.floor(amount / 100);
