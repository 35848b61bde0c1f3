import { commerceRequest } from '@/services/http';
import { getDeviceId } from '@/services/reports/searchVisitor';

export const recentlyViewedApi = async (_: unknown, { token }: { token: string }) =>
  commerceRequest<object>({
    version: 'v3',
    path: ['products', 'recentlyViewedProducts'],
    query: { fields: 'FULL', userId: await getDeviceId() },
    token,
    textAllowed: true,
  });
