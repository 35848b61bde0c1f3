import { commerceRequest } from '@/services/http';
import { getDeviceId } from '@/services/reports/searchVisitor';
import type { RecentlyViewedRequest } from '../state/recommendations';

/** Fetches the recently viewed products: of a shopper whom the web shop knows, or else of this device. */
export const recentlyViewedApi = async (
  { uid, userGrouphash }: RecentlyViewedRequest,
  { token }: { token: string },
) =>
  commerceRequest<object>({
    version: 'v3',
    path: ['products', 'recentlyViewedProducts'],
    query: { fields: 'FULL', userId: userGrouphash ? uid : await getDeviceId() },
    token: userGrouphash ? undefined : token,
    textAllowed: true,
  });
