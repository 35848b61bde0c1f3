/** Who pays what members pay. */
import type { ConceptKey } from '@/config/settings';
import { findProduct } from '../catalogue';
import type { Entry, Shopper } from '../shoppers';
import { world } from '../world';

export type Buyer = Pick<Shopper, 'isEmployee' | 'memberOf'>;

const joinedWith = (entries: readonly Entry[]) =>
  entries.flatMap(({ code }) => {
    const product = findProduct(code);
    return product?.special.isMembership ? [product.concept] : [];
  });

/** A membership counts from the moment that it is in the basket, for a guest too. */
export function buyerOf(entries: readonly Entry[], shopper?: Buyer): Buyer | undefined {
  const joined = joinedWith(entries);
  if (!joined.length) return shopper;
  const { isEmployee = false, memberOf = [] } = shopper ?? {};
  return { isEmployee, memberOf: [...new Set([...memberOf, ...joined])] };
}

const A_YEAR = 365;

/** Below 1, the membership is over; it can still be renewed, and its holder stays a member until then. */
export function daysLeft(concept: ConceptKey, { orders }: Shopper) {
  const last = orders.find(({ entries }) => joinedWith(entries).includes(concept));
  return last ? A_YEAR - last.daysAgo : world.membershipEndsIn;
}
