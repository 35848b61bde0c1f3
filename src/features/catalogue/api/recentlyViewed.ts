import { sendBackendRequest } from '@/services/http';
import { getDeviceId } from '@/services/reports/searchVisitor';
import type { RecentlyViewedRequest } from '../state/recommendations';

/** Fetches the products that the shopper has recently viewed. For a guest, fetches those viewed on this device. */
export const recentlyViewedApi = async (
  { uid, userGrouphash }: RecentlyViewedRequest,
  { token }: { token: string },
) => {
  const isSignedIn = !!userGrouphash;
  return sendBackendRequest<object>({
    version: 'v3',
    path: ['products', 'recentlyViewedProducts'],
    query: { fields: 'FULL', userId: isSignedIn ? uid : await getDeviceId() },
    // The token is always a guest's, so it doesn't fit a signed-in shopper.
    token: isSignedIn ? undefined : token,
    textAllowed: true,
  });
};
