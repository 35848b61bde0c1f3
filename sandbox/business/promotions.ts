/** The discount in a product's price, and offers that could reduce the price further. */
import type { Product } from '../catalogue/products';
import { shops } from '../shops';
import type { Buyer } from './membership';
import { COUPON, getComboSaving, getCouponPrice, getPrice, isCouponApplicable, type Price } from './prices';

interface Discount {
  /** Shoppers who get the lower price. */
  kind: 'everyone' | 'staff' | 'members';
  percent: number;
  reducedPrice: number;
}

function getDiscountKind(product: Product, { value, memberDiscount }: Price): Discount['kind'] {
  if (memberDiscount) return 'members';
  return value < product.price ? 'staff' : 'everyone';
}

/** Returns the discount that the shopper's price already includes. The list is empty if there is none. */
export function getDiscounts(product: Product, shopper?: Buyer): Discount[] {
  const price = getPrice(product, shopper);
  const { mrp, value } = price;
  if (value === mrp) return [];
  const percent = Math.floor((1 - value / mrp) * 100);
  return [{ kind: getDiscountKind(product, price), percent, reducedPrice: value }];
}

export interface Offer {
  code: string;
  title: string;
  text: string;
  /** Price of one piece with the offer. */
  price: number;
  /** Path of the page with the products of this offer. If undefined, the app searches for the offer's title. */
  path?: string;
}

/** Returns offers that would make the product cheaper for this shopper: a promo code or a membership. */
export function getOffers(product: Product, shopper?: Buyer): Offer[] {
  const { value } = getPrice(product, shopper);
  const { concept, memberPrice } = product;
  const { membershipName } = shops[concept];
  const offers: Offer[] = [];
  if (isCouponApplicable(product)) {
    offers.push({
      code: COUPON.code,
      title: COUPON.title,
      text: `Enter ${COUPON.code} in your basket.`,
      price: getCouponPrice(value),
    });
  }
  const isCheaperForMembers = memberPrice && memberPrice < value;
  const isMember = shopper?.memberOf.includes(concept);
  if (isCheaperForMembers && !isMember) {
    offers.push({
      code: `${membershipName?.toUpperCase()}PRICE`,
      title: `${membershipName} members pay less`,
      text: `Join ${membershipName}, and it counts for this order too.`,
      price: memberPrice,
      path: '/enroll/membership',
    });
  }
  return offers;
}

/** Returns the offer of a combo, whose second piece is half price. Returns undefined for other products. */
export function getComboOffer(product: Product, shopper?: Buyer): Offer | undefined {
  const { value } = getPrice(product, shopper);
  const saving = getComboSaving(product, value, 2);
  if (!saving) return undefined;
  const pricePerPiece = Math.round((2 * value - saving) / 2);
  const [, , subCategory] = product.categories;
  return {
    code: 'PAIR50',
    title: 'The second one at half the price',
    text: 'Put two of the same into your basket, and the second one costs half.',
    price: pricePerPiece,
    path: `/c/${subCategory.id}`,
  };
}

/** Checks whether the price is reduced and no offer could reduce it further. */
export function isBestPrice(product: Product, shopper?: Buyer) {
  const { value, mrp } = getPrice(product, shopper);
  return value < mrp && !getOffers(product, shopper).length;
}
