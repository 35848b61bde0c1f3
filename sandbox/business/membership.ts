/** Paid memberships: which shoppers pay the prices for members, and when their membership ends. */
import type { ConceptKey } from '@/config/settings';
import { findProduct } from '../catalogue';
import { sandboxData } from '../sandboxData';
import type { Entry, Shopper } from '../shoppers';

/** The properties of a shopper that determine their prices. */
export type Buyer = Pick<Shopper, 'isEmployee' | 'memberOf'>;

/** Returns the shops whose memberships the entries contain. */
const getShopsOfMemberships = (entries: readonly Entry[]) =>
  entries.flatMap(({ code }) => {
    const product = findProduct(code);
    return product?.special.isMembership ? [product.concept] : [];
  });

/** Returns the shopper with memberships in more shops. A guest becomes a buyer who has only these memberships. */
function addMemberships(newShops: readonly ConceptKey[], shopper?: Buyer): Buyer | undefined {
  if (!newShops.length) return shopper;
  const { isEmployee = false, memberOf = [] } = shopper ?? {};
  return { isEmployee, memberOf: [...new Set([...memberOf, ...newShops])] };
}

/**
 * Returns the shopper as if they already had the memberships in their cart, because the lower prices apply as soon as a
 * membership is in the cart. This is also true for a guest.
 */
export const addMembershipsFromCart = (entries: readonly Entry[], shopper?: Buyer) =>
  addMemberships(getShopsOfMemberships(entries), shopper);

const MEMBER_SEGMENT = 'MEMBERSHIP';
/**
 * Returns the customer segments of a shopper. The app sends them back in later requests, and they determine the prices
 * that it shows.
 */
export const getCustomerSegments = (concept: ConceptKey, buyer?: Buyer) =>
  buyer?.memberOf.includes(concept) ? ['ALL', MEMBER_SEGMENT] : ['ALL'];

/** Returns the shopper as a member of the shop, if the customer segments in a request include the one for members. */
export const addMembershipFromSegments = (
  segments: readonly string[] = [],
  concept: ConceptKey,
  shopper?: Buyer,
) => addMemberships(segments.includes(MEMBER_SEGMENT) ? [concept] : [], shopper);

const MEMBERSHIP_DAYS = 365;

/**
 * Returns the days until a membership ends. If the result is less than 1, the membership has ended, but the shopper
 * keeps the prices for members and can still renew it.
 */
export function getMembershipDaysLeft(concept: ConceptKey, { orders }: Shopper) {
  const membershipOrder = orders.find(({ entries }) => getShopsOfMemberships(entries).includes(concept));
  return membershipOrder ? MEMBERSHIP_DAYS - membershipOrder.daysAgo : sandboxData.membershipDaysLeft;
}
