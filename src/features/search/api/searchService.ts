/** The hosted search service. It is told who asks, so that it can learn what they like. */
import { settings } from 'build:settings';
import { BUILD_CONCEPT } from '@/config/build';
import { getUnbxdApiKey, getUnbxdSiteKey } from '@/config/serviceKeys';
import { platFormTypeForUnbxd } from '@/features/catalogue/state/searchRecords';
import { buildUrl, type Query, request } from '@/services/http';
import { getUnbxdUserId } from '@/services/reports/searchVisitor';

const shop = `https://${settings.searchHost}/${getUnbxdApiKey(BUILD_CONCEPT)}/${getUnbxdSiteKey(BUILD_CONCEPT)}/`;
const device = { type: 'mobile', os: platFormTypeForUnbxd(), source: 'app' };

const visitor = (user: string, type: unknown) => ({
  'unbxd-user-id': user,
  'unbxd-device-type': JSON.stringify(type),
});

/** Without a customer's key it is the phone that asks, with null nobody in particular. */
export const searchRequest = async <Answer>(
  resource: 'search' | 'category' | 'autosuggest',
  query: Query,
  customerPK?: string | null,
) =>
  request<Answer>(buildUrl(shop, resource, query), {
    headers: customerPK === null ? visitor(' ', 'mobile') : visitor(await getUnbxdUserId(customerPK), device),
  });
