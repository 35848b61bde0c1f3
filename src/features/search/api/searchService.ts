/** The hosted search service. It is told who asks, so that it can learn what they like. */
import { settings } from 'build:settings';
import { BUILD_CONCEPT } from '@/config/build';
import { getUnbxdApiKey, getUnbxdSiteKey } from '@/config/serviceKeys';
import { platFormTypeForUnbxd } from '@/features/catalogue/state/searchRecords';
import { buildUrl, type Query, request } from '@/services/http';
import { getUnbxdUserId } from '@/services/reports/searchVisitor';

const shopUrl = `https://${settings.searchHost}/${getUnbxdApiKey(BUILD_CONCEPT)}/${getUnbxdSiteKey(BUILD_CONCEPT)}/`;
const DEVICE_TYPE = { type: 'mobile', os: platFormTypeForUnbxd(), source: 'app' };

const createVisitorHeaders = (user: string, type: unknown) => ({
  'unbxd-user-id': user,
  'unbxd-device-type': JSON.stringify(type),
});

/** Without a customer's key it is the phone that asks, with null nobody in particular. */
export const searchRequest = async <Answer>(
  resource: 'search' | 'category' | 'autosuggest',
  query: Query,
  customerPK?: string | null,
) =>
  request<Answer>(buildUrl(shopUrl, resource, query), {
    headers: customerPK === null ? createVisitorHeaders(' ', 'mobile') : createVisitorHeaders(await getUnbxdUserId(customerPK), DEVICE_TYPE),
  });
