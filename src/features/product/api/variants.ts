import { getApiBaseUrl } from '@/config/apiConfig';
import { BUILD_CONCEPT, runtimePageProps } from '@/config/build';
import { buildUrl, request, sendBackendRequest } from '@/services/http';
import type { ShippingReturnPolicy, ShippingReturnRequest } from '../state/availability';
import type { VariantDetail } from '../state/quickAdd';

const { country, lang } = runtimePageProps;

/** Fetches the sizes and images of a product from the web shop, which needs no token. */
export const fetchVariantDetail = ({ id }: { id: string }) =>
  request<VariantDetail>(buildUrl(getApiBaseUrl(BUILD_CONCEPT), [country, lang, 'p', id, 'variantDetail']));

/** Fetches the shop's shipping and return policy. Adds the requested department, which the response doesn't name. */
export async function fetchShippingReturnPolicy(
  { did: departmentId = '', userGrouphash }: ShippingReturnRequest,
  { token }: { token: string },
) {
  // In the web shop, cookies identify a signed-in shopper, so the request needs no token.
  const isSignedInWebShopper = !!userGrouphash;
  const policy = await sendBackendRequest<ShippingReturnPolicy>({
    path: ['products', BUILD_CONCEPT.toUpperCase(), 'shippingAndReturn'],
    query: {},
    token: isSignedInWebShopper ? undefined : token,
  });
  return { ...policy, did: departmentId };
}

/** Names under which the web shop uses this code. */
export { fetchVariantDetail as variantDetail };
