/** Who pays what members pay. */
import type { ConceptKey } from '@/config/settings';
import { findProduct } from '../catalogue';
import type { Entry, Shopper } from '../shoppers';
import { world } from '../world';

export type Buyer = Pick<Shopper, 'isEmployee' | 'memberOf'>;

const findMembershipShops = (entries: readonly Entry[]) =>
  entries.flatMap(({ code }) => {
    const product = findProduct(code);
    return product?.special.isMembership ? [product.concept] : [];
  });

function addMemberships(joined: readonly ConceptKey[], shopper?: Buyer): Buyer | undefined {
  if (!joined.length) return shopper;
  const { isEmployee = false, memberOf = [] } = shopper ?? {};
  return { isEmployee, memberOf: [...new Set([...memberOf, ...joined])] };
}

/** A membership counts from the moment that it is in the basket, for a guest too. */
export const buyerOf = (entries: readonly Entry[], shopper?: Buyer) =>
  addMemberships(findMembershipShops(entries), shopper);

const MEMBER_SEGMENT = 'MEMBERSHIP';
export const segmentsOf = (concept: ConceptKey, buyer?: Buyer) =>
  buyer?.memberOf.includes(concept) ? ['ALL', MEMBER_SEGMENT] : ['ALL'];

/** For requests that name no basket, but the segments that its shopper was told to be in. */
export const buyerIn = (segments: readonly string[] = [], concept: ConceptKey, shopper?: Buyer) =>
  addMemberships(segments.includes(MEMBER_SEGMENT) ? [concept] : [], shopper);

const MEMBERSHIP_DAYS = 365;

/** Below 1, the membership is over; it can still be renewed, and its holder stays a member until then. */
export function daysLeft(concept: ConceptKey, { orders }: Shopper) {
  const last = orders.find(({ entries }) => findMembershipShops(entries).includes(concept));
  return last ? MEMBERSHIP_DAYS - last.daysAgo : world.membershipEndsIn;
}
