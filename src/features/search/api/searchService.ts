/** Requests to the search service. Each contains the shopper's id, so that the service can learn what they like. */
import { settings } from 'build:settings';
import { BUILD_CONCEPT } from '@/config/build';
import { getUnbxdApiKey, getUnbxdSiteKey } from '@/config/serviceKeys';
import { platFormTypeForUnbxd } from '@/features/catalogue/state/searchRecords';
import { buildUrl, type QueryParameters, request } from '@/services/http';
import { getUnbxdUserId } from '@/services/reports/searchVisitor';

const shopUrl = `https://${settings.searchHost}/${getUnbxdApiKey(BUILD_CONCEPT)}/${getUnbxdSiteKey(BUILD_CONCEPT)}/`;
const DEVICE_TYPE = { type: 'mobile', os: platFormTypeForUnbxd(), source: 'app' };

const createVisitorHeaders = (userId: string, deviceType: unknown) => ({
  'unbxd-user-id': userId,
  'unbxd-device-type': JSON.stringify(deviceType),
});

/**
 * Sends a request to the search service. `customerPK` identifies a signed-in shopper. If it is undefined, the device's
 * id is sent instead; if it is null, the request is anonymous.
 */
export async function searchRequest<Response>(
  resource: 'search' | 'category' | 'autosuggest',
  query: QueryParameters,
  customerPK?: string | null,
) {
  const headers =
    customerPK === null
      ? createVisitorHeaders(' ', 'mobile')
      : createVisitorHeaders(await getUnbxdUserId(customerPK), DEVICE_TYPE);
  return request<Response>(buildUrl(shopUrl, resource, query), { headers });
}
