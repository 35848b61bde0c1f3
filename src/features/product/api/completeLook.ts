import { settings } from 'build:settings';
import { BUILD_CONCEPT } from '@/config/build';
import { getUnbxdApiKey, getUnbxdSiteKey } from '@/config/serviceKeys';
import { getUnbxdUniqueId } from '@/features/catalogue/state/searchRecords';
import { buildUrl, commerceRequest, request } from '@/services/http';
import type { LookProducts, LookRequest, ProductReferences } from '../state/completeLook';

export const completeCollectionApi = ({ pid, cart }: LookRequest, { token }: { token: string }) =>
  commerceRequest<ProductReferences>({
    version: 'v3',
    path: ['products', pid],
    query: { options: 'PRODUCT_REFERENCES', isBasicReq: false, cartId: cart || undefined },
    token,
  });

export function unbxdObjectApi(codes: readonly string[], unbxdUserId = ' ') {
  const site = getUnbxdSiteKey(BUILD_CONCEPT);
  const address = buildUrl(`https://${settings.searchHost}/`, ['sites', site, 'products']);
  // The service takes the commas between them only as they are.
  const ids = codes.map((code) => encodeURIComponent(getUnbxdUniqueId(code))).join(',');
  return request<LookProducts>(`${address}?id=${ids}`, {
    headers: {
      Authorization: getUnbxdApiKey(BUILD_CONCEPT),
      'Content-Type': 'application/json',
      'unbxd-user-id': unbxdUserId,
    },
  });
}
