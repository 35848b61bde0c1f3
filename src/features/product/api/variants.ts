import { getApiBaseUrl } from '@/config/apiConfig';
import { BUILD_CONCEPT, runtimePageProps } from '@/config/build';
import { buildUrl, request, sendBackendRequest } from '@/services/http';
import type { ShippingReturnPolicy, ShippingReturnRequest } from '../state/availability';
import type { VariantDetail } from '../state/quickAdd';

const { country, lang } = runtimePageProps;

/** Fetches the sizes and images of a product from the web shop, which needs no token. */
export const variantDetail = ({ id }: { id: string }) =>
  request<VariantDetail>(buildUrl(getApiBaseUrl(BUILD_CONCEPT), [country, lang, 'p', id, 'variantDetail']));

/** Fetches the shop's shipping and return policy, and adds the department id (`did`) from the request. */
export async function fetchShippingReturnPolicy(
  { did = '', userGrouphash }: ShippingReturnRequest,
  { token }: { token: string },
) {
  const policy = await sendBackendRequest<ShippingReturnPolicy>({
    path: ['products', BUILD_CONCEPT.toUpperCase(), 'shippingAndReturn'],
    query: {},
    token: userGrouphash ? undefined : token,
  });
  return { ...policy, did };
}
