import { getApiBaseUrl } from '@/config/apiConfig';
import { BUILD_CONCEPT, runtimePageProps } from '@/config/build';
import { buildUrl, getAppId, request } from '@/services/http';
import type { NearByStoresRequest, NearByStoresResponse } from '../state/availability';

interface NearByStoresQuery extends NearByStoresRequest {
  itemId: string;
}

const NESTERRA_CODE = 'NQ';

/** Searches for stores that have the product. Only Nesterra's app does this, so `concept` is always its code. */
export const nearByStoresApi = (
  { itemId, custPincode, distanceConstraint = false }: NearByStoresQuery,
  { token }: { token: string },
) => {
  const { country, lang } = runtimePageProps;
  const path = [country, lang, 'quickCheckout', 'v2', 'nearByStores'];
  return request<NearByStoresResponse>(
    buildUrl(getApiBaseUrl(BUILD_CONCEPT), path, { fields: 'FULL', appId: getAppId() }),
    {
      method: 'POST',
      isRepeatable: true,
      headers: { access_token: token },
      json: { itemId, custPincode, distanceConstraint, concept: NESTERRA_CODE },
      textAllowed: true,
    },
  );
};
