import { readStoredLocation } from '@/features/location/state/storedLocation';
import { sendBackendRequest } from '@/services/http';
import type { Shopper } from '@/services/session/shopper';
import type { CartCoupons } from '../state/cartCoupons';

/** Fetches the coupons of a signed-in shopper. Guests have none. */
export async function fetchCartCoupons(
  { uid = 'current' }: { uid?: string },
  { token, user }: Pick<Shopper, 'token' | 'user'>,
): Promise<CartCoupons> {
  if (user === 'anonymous') return {};
  const { geoSegment } = await readStoredLocation();
  return sendBackendRequest<CartCoupons>({
    version: 'v3',
    path: ['users', uid, 'uberHome', 'potentialOrderPromotions'],
    query: { geosegment: geoSegment || undefined },
    token,
  });
}

/** Names under which the web shop uses this code. */
export { fetchCartCoupons as segmentationCouponsApi };
