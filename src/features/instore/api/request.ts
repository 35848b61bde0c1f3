/** Requests to the store that the shopper stands in. They name it by `_kvnInstoreCode`, and the shopper by the token. */
import { getApiBaseUrl } from '@/config/apiConfig';
import { BUILD_CONCEPT, runtimePageProps } from '@/config/build';
import { buildUrl, commerceRequest, type Query, type RequestOptions, request } from '@/services/http';
import type { Shopper } from '@/services/session/shopper';

interface StoreRequestOptions extends RequestOptions {
  path: readonly (string | number)[];
  query?: Query;
}

const { country, lang } = runtimePageProps;

/** What stores call a phone. The other services call it by its system. */
export const STORE_APP_ID = 'Mobile';

const buildStorePath = ({ status }: Shopper, path: StoreRequestOptions['path']) => [
  'store',
  status._kvnInstoreCode,
  'selfCheckout',
  ...path,
];

/** `in/en/{path}`: at the web shop's own addresses. */
export const siteRequest = <Answer>({ path, query, ...call }: StoreRequestOptions) =>
  request<Answer>(buildUrl(getApiBaseUrl(BUILD_CONCEPT), [country, lang, ...path], query), call);

/** `in/en/store/{store}/selfCheckout/{path}`: what a signed-in shopper does there, and what the store has. */
export const ownStoreRequest = <Answer>(shopper: Shopper, { path, headers, ...call }: StoreRequestOptions) =>
  siteRequest<Answer>({
    onlyStatus: 200,
    ...call,
    path: buildStorePath(shopper, path),
    headers: { access_token: shopper.token, ...headers },
  });

/** `{commerce services}/store/{store}/selfCheckout/{path}`: what a guest does there, and what is open to anyone. */
export const requestStoreApi = <Answer>(shopper: Shopper, { path, query, ...call }: StoreRequestOptions) =>
  commerceRequest<Answer>({
    onlyStatus: 200,
    ...call,
    path: buildStorePath(shopper, path),
    query: query && { appId: STORE_APP_ID, ...query },
    token: shopper.token,
  });

/** A signed-in shopper has one cart in each store; a guest's goes by its id. */
export const requestStoreCart = <Answer>(
  shopper: Shopper,
  own: StoreRequestOptions,
  guest: StoreRequestOptions,
) =>
  shopper.user === 'current'
    ? ownStoreRequest<Answer>(shopper, own)
    : requestStoreApi<Answer>(shopper, {
        query: {},
        ...guest,
        path: ['cart', 'anonymous', shopper.status._kvnubInstore, ...guest.path],
      });
