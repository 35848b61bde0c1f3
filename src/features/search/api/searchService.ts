/** The hosted search service. It is told who asks, so that it can learn what they like. */
import { settings } from 'build:settings';
import { platFormTypeForUnbxd } from '@/app/commonUtils/searchResults';
import { getUnbxdUserId } from '@/app/commonUtils/visitor';
import { addressOf, type Query, request } from '@/app/http';
import { BUILD_CONCEPT } from '@/config/build';
import { getUnbxdApiKey, getUnbxdSiteKey } from '@/config/serviceKeys';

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
