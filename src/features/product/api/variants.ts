import { getApiBaseUrl } from '@/config/apiConfig';
import { BUILD_CONCEPT, runtimePageProps } from '@/config/build';
import { buildUrl, commerceRequest, request } from '@/services/http';
import type { ShippingReturn, ShippingReturnRequest } from '../state/availability';
import type { VariantDetail } from '../state/quickAdd';

const { country, lang } = runtimePageProps;

/** From the web shop's pages, which ask for no token. */
export const variantDetail = ({ id }: { id: string }) =>
  request<VariantDetail>(buildUrl(getApiBaseUrl(BUILD_CONCEPT), [country, lang, 'p', id, 'variantDetail']));

export const shippingReturn = async (
  { did = '', userGrouphash }: ShippingReturnRequest,
  { token }: { token: string },
) => ({
  ...(await commerceRequest<ShippingReturn>({
    path: ['products', BUILD_CONCEPT.toUpperCase(), 'shippingAndReturn'],
    query: {},
    token: userGrouphash ? undefined : token,
  })),
  did,
});
