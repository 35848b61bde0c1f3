import { BRAND_SIZE_INFO_API_METHOD_NAME } from '@/config/appConstants';
import { commerceRequest, type QueryParameters } from '@/services/http';
import type { Shopper } from '@/services/session/shopper';
import type { ProductData } from '../state/productData';
import { mergeProducts, type SocialProof } from '../state/productPage';
import type { BrandSizeInfo } from '../state/sizes';

type Credentials = Pick<Shopper, 'token'>;

const requestProductData = (
  pid: string,
  { token }: Credentials,
  options: string,
  query: QueryParameters = {},
) =>
  commerceRequest<ProductData>({
    version: 'v3',
    path: ['v4', 'products', pid],
    query: { fields: 'FULL', options, ...query },
    token,
  });

interface ProductQuery {
  pid: string;
  /** Query values on which the price and the stock depend. */
  dynamic: QueryParameters;
}

/** Fetches the product's description, and its price and stock for this shopper, and merges the two responses. */
export async function productPageApi({ pid, dynamic }: ProductQuery, credentials: Credentials) {
  const [staticData, dynamicData] = await Promise.all([
    requestProductData(pid, credentials, 'STATIC_FULL,EXTENDED_PRODUCTS_REFERENCES'),
    requestProductData(pid, credentials, 'DYNAMIC_OPTIMIZED', dynamic),
  ]);
  return mergeProducts(staticData, dynamicData);
}

const SOCIAL_PROOF_TIMEOUT_MS = 7000;

export const socialProofApi = ({ pid }: { pid: string }, { token }: Credentials) =>
  commerceRequest<SocialProof>({
    path: ['social-proof', pid],
    query: { fields: 'OPTIMIZED', brandEx: true },
    token,
    timeout: SOCIAL_PROOF_TIMEOUT_MS,
  });

export const brandSizeInfoApi = ({ pid }: { pid: string }, { token }: Credentials) =>
  commerceRequest<BrandSizeInfo>({
    apiName: BRAND_SIZE_INFO_API_METHOD_NAME,
    version: 'v3',
    path: ['size-guide', 'garment-measurement-info', pid],
    query: {},
    headers: { 'Content-Type': 'application/json' },
    token,
  });
