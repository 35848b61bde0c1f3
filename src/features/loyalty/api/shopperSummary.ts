import { getAppPlatform, sendBackendRequest } from '@/services/http';
import type { ShopperSummary } from '../state/shopperSummary';

export const shopperSummaryApi = ({ userId = '' }: { userId?: string }, { token }: { token: string }) =>
  sendBackendRequest<ShopperSummary>({
    apiName: 'LandingPageApi',
    method: 'POST',
    isRepeatable: true,
    version: 'v3',
    path: ['users', userId, 'landingPage'],
    form: { fields: 'OPTIMIZED', appId: getAppPlatform() },
    token,
    textAllowed: true,
  });

/** Names under which the web shop uses this code. */
export { shopperSummaryApi as landingPageApi };
