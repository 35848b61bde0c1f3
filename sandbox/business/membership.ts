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

function joining(joined: readonly ConceptKey[], shopper?: Buyer): Buyer | undefined {
  if (!joined.length) return shopper;
  const { isEmployee = false, memberOf = [] } = shopper ?? {};
  return { isEmployee, memberOf: [...new Set([...memberOf, ...joined])] };
}

/** A membership counts from the moment that it is in the basket, for a guest too. */
export const buyerOf = (entries: readonly Entry[], shopper?: Buyer) => joining(joinedWith(entries), shopper);

const MEMBERS = 'MEMBERSHIP';
export const segmentsOf = (concept: ConceptKey, buyer?: Buyer) =>
  buyer?.memberOf.includes(concept) ? ['ALL', MEMBERS] : ['ALL'];

/** For requests that name no basket, but the segments that its shopper was told to be in. */
export const buyerIn = (segments: readonly string[] = [], concept: ConceptKey, shopper?: Buyer) =>
  joining(segments.includes(MEMBERS) ? [concept] : [], shopper);

const A_YEAR = 365;

/** Below 1, the membership is over; it can still be renewed, and its holder stays a member until then. */
export function daysLeft(concept: ConceptKey, { orders }: Shopper) {
  const last = orders.find(({ entries }) => joinedWith(entries).includes(concept));
  return last ? A_YEAR - last.daysAgo : world.membershipEndsIn;
}
