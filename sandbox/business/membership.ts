/** Paid memberships: which shoppers pay the prices for members, and when their membership ends. */
import type { ConceptKey } from '@/config/settings';
import { findProduct } from '../catalogue';
import type { Entry, Shopper } from '../shoppers';
import { world } from '../world';

/** The properties of a shopper that determine their prices. */
export type Buyer = Pick<Shopper, 'isEmployee' | 'memberOf'>;

/** Returns the shops whose membership is among the entries. */
const findMembershipShops = (entries: readonly Entry[]) =>
  entries.flatMap(({ code }) => {
    const product = findProduct(code);
    return product?.special.isMembership ? [product.concept] : [];
  });

/** Returns the shopper as a member of the given shops too. */
function addMemberships(newShops: readonly ConceptKey[], shopper?: Buyer): Buyer | undefined {
  if (!newShops.length) return shopper;
  const { isEmployee = false, memberOf = [] } = shopper ?? {};
  return { isEmployee, memberOf: [...new Set([...memberOf, ...newShops])] };
}

/**
 * Returns the shopper with the memberships in the basket added, because the lower prices apply at once, even for a
 * guest.
 */
export const addBasketMemberships = (entries: readonly Entry[], shopper?: Buyer) =>
  addMemberships(findMembershipShops(entries), shopper);

const MEMBER_SEGMENT = 'MEMBERSHIP';
/** Returns the customer segments, which determine the prices that the app shows. */
export const getSegments = (concept: ConceptKey, buyer?: Buyer) =>
  buyer?.memberOf.includes(concept) ? ['ALL', MEMBER_SEGMENT] : ['ALL'];

/** Returns the shopper as a member of the shop if a request contains the customer segment of members. */
export const addMembershipFromSegments = (
  segments: readonly string[] = [],
  concept: ConceptKey,
  shopper?: Buyer,
) => addMemberships(segments.includes(MEMBER_SEGMENT) ? [concept] : [], shopper);

const MEMBERSHIP_DAYS = 365;

/**
 * Returns the days until a membership ends. If fewer than 1, it has ended. The shopper can still renew it, and keeps
 * the prices for members in the meantime.
 */
export function getMembershipDaysLeft(concept: ConceptKey, { orders }: Shopper) {
  const membershipOrder = orders.find(({ entries }) => findMembershipShops(entries).includes(concept));
  return membershipOrder ? MEMBERSHIP_DAYS - membershipOrder.daysAgo : world.membershipEndsIn;
}
