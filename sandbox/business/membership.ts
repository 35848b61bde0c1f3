/** Who pays what members pay. */
import { findProduct } from '../catalogue';
import type { Entry, Shopper } from '../shoppers';

export type Buyer = Pick<Shopper, 'isEmployee' | 'memberOf'>;

/** A membership counts from the moment that it is in the basket, for a guest too. */
export function buyerOf(entries: readonly Entry[], shopper?: Buyer): Buyer | undefined {
  const joined = entries.flatMap(({ code }) => {
    const product = findProduct(code);
    return product?.special.isMembership ? [product.concept] : [];
  });
  if (!joined.length) return shopper;
  const { isEmployee = false, memberOf = [] } = shopper ?? {};
  return { isEmployee, memberOf: [...new Set([...memberOf, ...joined])] };
}
