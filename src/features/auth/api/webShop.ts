import { getApiBaseUrl } from '@/config/apiConfig';
import { BUILD_CONCEPT, runtimePageProps } from '@/config/build';
import { buildUrl, type QueryParameters, request } from '@/services/http';

export const AJAX_HEADERS = { 'X-Requested-With': 'XMLHttpRequest' };

/** Returns the URL of a page on the web shop's site. Unlike the backend's API, this site needs no token. */
const getWebShopUrl = (path: readonly string[], query?: QueryParameters) => {
  const { country, lang } = runtimePageProps;
  return buildUrl(getApiBaseUrl(BUILD_CONCEPT), [country, lang, ...path], query);
};

interface GetOptions {
  query: QueryParameters;
  textAllowed?: boolean;
  isRepeatable?: boolean;
}

export const getFromWebShop = <Response>(path: readonly string[], { query, ...options }: GetOptions) =>
  request<Response>(getWebShopUrl(path, query), options);

interface PostOptions {
  json?: object;
  form?: QueryParameters;
  textAllowed?: boolean;
}

export const postToWebShop = <Response>(path: readonly string[], options: PostOptions) =>
  request<Response>(getWebShopUrl(path), { method: 'POST', headers: AJAX_HEADERS, ...options });
