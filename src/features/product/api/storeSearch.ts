import { getApiBaseUrl } from '@/config/apiConfig';
import { BUILD_CONCEPT, runtimePageProps } from '@/config/build';
import { buildUrl, getAppPlatform, request } from '@/services/http';
import type { NearbyStoresRequest, NearbyStoresResponse } from '../state/availability';

interface NearbyStoresQuery extends NearbyStoresRequest {
  itemId: string;
}

const NESTERRA_CODE = 'NQ';

/** Searches for stores that have the product. Only Nesterra's app does this, so `concept` is always its code. */
export const fetchStoresWithProduct = (
  { itemId, custPincode, distanceConstraint = false }: NearbyStoresQuery,
  { token }: { token: string },
) => {
  const { country, lang } = runtimePageProps;
  const path = [country, lang, 'quickCheckout', 'v2', 'nearByStores'];
  return request<NearbyStoresResponse>(
    buildUrl(getApiBaseUrl(BUILD_CONCEPT), path, { fields: 'FULL', appId: getAppPlatform() }),
    {
      method: 'POST',
      isRepeatable: true,
      headers: { access_token: token },
      json: { itemId, custPincode, distanceConstraint, concept: NESTERRA_CODE },
      textAllowed: true,
    },
  );
};

/** Names under which the web shop uses this code. */
export { fetchStoresWithProduct as nearByStoresApi };
