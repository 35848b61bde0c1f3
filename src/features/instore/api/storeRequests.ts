/**
 * Sends requests about a store. The URL names the store that the shopper was last found in, and the access token
 * identifies the shopper.
 */
import { getApiBaseUrl } from '@/config/apiConfig';
import { BUILD_CONCEPT, runtimePageProps } from '@/config/build';
import {
  buildUrl,
  type QueryParameters,
  type RequestOptions,
  request,
  sendBackendRequest,
} from '@/services/http';
import type { Shopper } from '@/services/session/shopper';

interface StoreRequestOptions extends RequestOptions {
  path: readonly (string | number)[];
  query?: QueryParameters;
}

const { country, lang } = runtimePageProps;

/** Value of `appId` in requests to stores. Other parts of the backend expect the phone's operating system there. */
export const STORE_APP_ID = 'Mobile';

/** Replaces the status 200 that most requests about a store expect. */
export const ANY_SUCCESS_STATUS = undefined;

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
 * Sends a request about a store to the web shop's site. The backend expects requests about the carts of signed-in
 * shoppers, product searches and payments there.
 */
export const requestStoreViaWebShop = <Response>(
  shopper: Shopper,
  { path, headers, ...options }: StoreRequestOptions,
) =>
  requestWebShop<Response>({
    expectedStatus: 200,
    ...options,
    path: buildStorePath(shopper, path),
    headers: { access_token: shopper.token, ...headers },
  });

/**
 * Sends a request about a store to the backend's API. The backend expects requests about guests' carts and the store's
 * offers there.
 */
export const requestStoreViaBackend = <Response>(
  shopper: Shopper,
  { path, query, ...options }: StoreRequestOptions,
) =>
  sendBackendRequest<Response>({
    expectedStatus: 200,
    ...options,
    path: buildStorePath(shopper, path),
    // Requests without a query contain `appId` in their form.
    query: query && { appId: STORE_APP_ID, ...query },
    token: shopper.token,
  });

/**
 * Sends a request about the shopper's cart in the store. It needs two sets of options, because the cart requests of
 * guests and signed-in shoppers have different URLs. Only a guest's URL contains the cart's ID.
 */
export const requestStoreCart = <Response>(
  shopper: Shopper,
  signedInOptions: StoreRequestOptions,
  guestOptions: StoreRequestOptions,
) =>
  shopper.user === 'current'
    ? requestStoreViaWebShop<Response>(shopper, signedInOptions)
    : requestStoreViaBackend<Response>(shopper, {
        // With a query, even an empty one, `requestStoreViaBackend` adds `appId`.
        query: {},
        ...guestOptions,
        path: ['cart', 'anonymous', shopper.status._kvnubInstore, ...guestOptions.path],
      });
