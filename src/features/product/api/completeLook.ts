import { settings } from 'build:settings';
import { BUILD_CONCEPT } from '@/config/build';
import { getUnbxdApiKey, getUnbxdSiteKey } from '@/config/serviceKeys';
import { getUnbxdUniqueId } from '@/features/catalogue/state/searchRecords';
import { buildUrl, request, sendBackendRequest } from '@/services/http';
import type { LookProducts, LookRequest, ProductReferences } from '../state/completeLook';

export const fetchLookReferences = ({ pid, cart }: LookRequest, { token }: { token: string }) =>
  sendBackendRequest<ProductReferences>({
    version: 'v3',
    path: ['products', pid],
    query: { options: 'PRODUCT_REFERENCES', isBasicReq: false, cartId: cart || undefined },
    token,
  });

/** The search service expects a space if the shopper is unknown. */
const ANONYMOUS_USER_ID = ' ';

/** Fetches the products with these codes from the search service Unbxd. */
export function fetchLookProducts(codes: readonly string[], unbxdUserId = ANONYMOUS_USER_ID) {
  const siteKey = getUnbxdSiteKey(BUILD_CONCEPT);
  const url = buildUrl(`https://${settings.searchHost}/`, ['sites', siteKey, 'products']);
  // Encodes the ids one by one, because the search service doesn't understand encoded commas between them.
  const ids = codes.map((code) => encodeURIComponent(getUnbxdUniqueId(code))).join(',');
  return request<LookProducts>(`${url}?id=${ids}`, {
    headers: {
      Authorization: getUnbxdApiKey(BUILD_CONCEPT),
      'Content-Type': 'application/json',
      'unbxd-user-id': unbxdUserId,
    },
  });
}

/** Names under which the web shop uses this code. */
export { fetchLookProducts as unbxdObjectApi, fetchLookReferences as completeCollectionApi };
