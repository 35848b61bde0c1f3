/**
 * Sends requests about a store. The URL names the store that the shopper was last found in, and the access token
 * identifies the shopper.
 */
import { getApiBaseUrl } from '@/config/apiConfig';
import { BUILD_CONCEPT, runtimePageProps } from '@/config/build';
import {
  buildUrl,
  commerceRequest,
  type QueryParameters,
  type RequestOptions,
  request,
} from '@/services/http';
import type { Shopper } from '@/services/session/shopper';

interface StoreRequestOptions extends RequestOptions {
  path: readonly (string | number)[];
  query?: QueryParameters;
}

const { country, lang } = runtimePageProps;

/** Value of `appId` in requests to stores. Other parts of the backend expect the phone's operating system there. */
export const STORE_APP_ID = 'Mobile';

/** Builds a path below `store/{store}/selfCheckout`. */
const buildStorePath = ({ status }: Shopper, path: StoreRequestOptions['path']) => [
  'store',
  status._kvnInstoreCode,
  'selfCheckout',
  ...path,
];

/** Sends a request to the web shop's site, below `in/en`. */
export const requestWebShop = <Response>({ path, query, ...options }: StoreRequestOptions) =>
  request<Response>(buildUrl(getApiBaseUrl(BUILD_CONCEPT), [country, lang, ...path], query), options);

/**
 * Sends a request about a store to the web shop's site. For signed-in shoppers, and for information that the store has
 * for everyone.
 */
export const requestStoreSite = <Response>(
  shopper: Shopper,
  { path, headers, ...options }: StoreRequestOptions,
) =>
  requestWebShop<Response>({
    expectedStatus: 200,
    ...options,
    path: buildStorePath(shopper, path),
    headers: { access_token: shopper.token, ...headers },
  });

/** Sends a request about a store to the backend's API. For guests, and for public information such as offers. */
export const requestStoreApi = <Response>(
  shopper: Shopper,
  { path, query, ...options }: StoreRequestOptions,
) =>
  commerceRequest<Response>({
    expectedStatus: 200,
    ...options,
    path: buildStorePath(shopper, path),
    query: query && { appId: STORE_APP_ID, ...query },
    token: shopper.token,
  });

/**
 * Sends a request about the shopper's cart in the store. A signed-in shopper has one cart in each store. A guest's cart
 * is identified by its ID in the URL, so guests need other options.
 */
export const requestStoreCart = <Response>(
  shopper: Shopper,
  signedInOptions: StoreRequestOptions,
  guestOptions: StoreRequestOptions,
) =>
  shopper.user === 'current'
    ? requestStoreSite<Response>(shopper, signedInOptions)
    : requestStoreApi<Response>(shopper, {
        query: {},
        ...guestOptions,
        path: ['cart', 'anonymous', shopper.status._kvnubInstore, ...guestOptions.path],
      });
