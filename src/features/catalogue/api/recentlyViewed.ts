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
    // The app only has a guest's token here. It isn't sent for a signed-in shopper, whom the request names in `userId`.
    token: isSignedIn ? undefined : token,
    textAllowed: true,
  });
};
