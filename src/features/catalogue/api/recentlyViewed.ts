import { sendBackendRequest } from '@/services/http';
import { getDeviceId } from '@/services/reports/searchVisitor';
import type { RecentlyViewedRequest } from '../state/recommendations';

/** Fetches the products that the shopper has recently viewed. For a guest, fetches those viewed on this device. */
export const recentlyViewedApi = async (
  { uid, userGrouphash }: RecentlyViewedRequest,
  { token }: { token: string },
) =>
  sendBackendRequest<object>({
    version: 'v3',
    path: ['products', 'recentlyViewedProducts'],
    query: { fields: 'FULL', userId: userGrouphash ? uid : await getDeviceId() },
    token: userGrouphash ? undefined : token,
    textAllowed: true,
  });
