import type { Shopper } from '@/services/session/shopper';

/**
 * Returns the URL segment for the signed-in shopper: their email address, or "current" if it is unknown. Guests need no
 * segment, because they can't check out.
 */
export const getUserPathSegment = ({ status }: Shopper) =>
  ('userEmail' in status && status.userEmail) || 'current';

/** Returns the URL path of a signed-in shopper's cart. `subpath` follows the cart's id, for example "billingDetails". */
export function buildCartPath(shopper: Shopper, ...subpath: string[]) {
  const { _kvnub: cartId } = shopper.status;
  return ['users', getUserPathSegment(shopper), 'carts', cartId, ...subpath];
}
