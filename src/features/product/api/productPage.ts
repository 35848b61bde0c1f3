import { BRAND_SIZE_INFO_API_METHOD_NAME } from '@/config/appConstants';
import { type QueryParameters, sendBackendRequest } from '@/services/http';
import type { Shopper } from '@/services/session/shopper';
import type { ProductData } from '../state/productData';
import { mergeProducts, type SocialProof } from '../state/productPage';
import type { BrandSizeInfo } from '../state/sizes';

type Credentials = Pick<Shopper, 'token'>;

/** Version of the product data. It follows the version of the whole API in the URL: `/v3/…/v4/products/…`. */
const PRODUCT_DATA_VERSION = 'v4';

const fetchProductData = (pid: string, query: QueryParameters, { token }: Credentials) =>
  sendBackendRequest<ProductData>({
    version: 'v3',
    path: [PRODUCT_DATA_VERSION, 'products', pid],
    query: { fields: 'FULL', ...query },
    token,
  });

interface ProductQuery {
  pid: string;
  /** The shopper's region, pincode, cart and segments, on which the price and the stock depend. */
  shopperQuery: QueryParameters;
}

/** Fetches the product's description, and its price and stock for this shopper, in two requests at the same time. */
export async function fetchProductPage({ pid, shopperQuery }: ProductQuery, credentials: Credentials) {
  const [staticData, dynamicData] = await Promise.all([
    fetchProductData(pid, { options: 'STATIC_FULL,EXTENDED_PRODUCTS_REFERENCES' }, credentials),
    fetchProductData(pid, { options: 'DYNAMIC_OPTIMIZED', ...shopperQuery }, credentials),
  ]);
  return mergeProducts(staticData, dynamicData);
}

const SOCIAL_PROOF_TIMEOUT_MS = 7000;

export const fetchSocialProof = ({ pid }: { pid: string }, { token }: Credentials) =>
  sendBackendRequest<SocialProof>({
    path: ['social-proof', pid],
    query: { fields: 'OPTIMIZED', brandEx: true },
    token,
    timeout: SOCIAL_PROOF_TIMEOUT_MS,
  });

export const fetchBrandSizeInfo = ({ pid }: { pid: string }, { token }: Credentials) =>
  sendBackendRequest<BrandSizeInfo>({
    apiName: BRAND_SIZE_INFO_API_METHOD_NAME,
    version: 'v3',
    path: ['size-guide', 'garment-measurement-info', pid],
    query: {},
    headers: { 'Content-Type': 'application/json' },
    token,
  });

/** Names under which the web shop uses this code. */
export {
  fetchBrandSizeInfo as brandSizeInfoApi,
  fetchProductPage as productPageApi,
  fetchSocialProof as socialProofApi,
};
