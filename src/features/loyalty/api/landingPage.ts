import { getAppId, sendBackendRequest } from '@/services/http';
import type { LandingPageData } from '../state/landingPage';

export const landingPageApi = ({ userId = '' }: { userId?: string }, { token }: { token: string }) =>
  sendBackendRequest<LandingPageData>({
    apiName: 'LandingPageApi',
    method: 'POST',
    isRepeatable: true,
    version: 'v3',
    path: ['users', userId, 'landingPage'],
    form: { fields: 'OPTIMIZED', appId: getAppId() },
    token,
    textAllowed: true,
  });
