/** The hosted search service. It is told who asks, so that it can learn what they like. */
import { settings } from 'build:settings';
import { BUILD_CONCEPT } from '@/config/build';
import { getUnbxdApiKey, getUnbxdSiteKey } from '@/config/serviceKeys';
import { platFormTypeForUnbxd } from '@/features/catalogue/state/searchRecords';
import { addressOf, type Query, request } from '@/services/http';
import { getUnbxdUserId } from '@/services/reports/searchVisitor';

const shop = `https://${settings.searchHost}/${getUnbxdApiKey(BUILD_CONCEPT)}/${getUnbxdSiteKey(BUILD_CONCEPT)}/`;
const device = JSON.stringify({ type: 'mobile', os: platFormTypeForUnbxd(), source: 'app' });

export const searchRequest = async <Answer>(
  resource: 'search' | 'category' | 'autosuggest',
  query: Query,
  customerPK?: string,
) =>
  request<Answer>(addressOf(shop, resource, query), {
    headers: { 'unbxd-user-id': await getUnbxdUserId(customerPK), 'unbxd-device-type': device },
  });
