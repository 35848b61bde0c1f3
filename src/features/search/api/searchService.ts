/** Requests to the search service. Most of them contain the shopper's id, so that the service learns what they like. */
import { settings } from 'build:settings';
import { BUILD_CONCEPT } from '@/config/build';
import { getUnbxdApiKey, getUnbxdSiteKey } from '@/config/serviceKeys';
import { getUnbxdPlatform } from '@/features/catalogue/state/searchRecords';
import { buildUrl, type QueryParameters, request } from '@/services/http';
import { getUnbxdUserId } from '@/services/reports/searchVisitor';

const shopUrl = `https://${settings.searchHost}/${getUnbxdApiKey(BUILD_CONCEPT)}/${getUnbxdSiteKey(BUILD_CONCEPT)}/`;
const DEVICE_TYPE = { type: 'mobile', os: getUnbxdPlatform(), source: 'app' };

interface VisitorOptions {
  /** Id of a signed-in shopper. For a guest, the device's id is sent instead. */
  customerPK?: string;
  /** If true, the request contains no id, because its response is the same for all shoppers. */
  isAnonymous?: boolean;
}

async function createVisitorHeaders({ customerPK, isAnonymous }: VisitorOptions) {
  // The search service expects a space if the request comes from no particular shopper.
  if (isAnonymous) return { 'unbxd-user-id': ' ', 'unbxd-device-type': '"mobile"' };
  return {
    'unbxd-user-id': await getUnbxdUserId(customerPK),
    'unbxd-device-type': JSON.stringify(DEVICE_TYPE),
  };
}

export async function fetchFromSearchService<Response>(
  resource: 'search' | 'category' | 'autosuggest',
  query: QueryParameters,
  visitor: VisitorOptions = {},
) {
  const headers = await createVisitorHeaders(visitor);
  return request<Response>(buildUrl(shopUrl, resource, query), { headers });
}
