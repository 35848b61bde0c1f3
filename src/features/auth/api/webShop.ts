import { getApiBaseUrl } from '@/config/apiConfig';
import { BUILD_CONCEPT, runtimePageProps } from '@/config/build';
import { buildUrl, type QueryParameters, request } from '@/services/http';

export const AJAX_HEADERS = { 'X-Requested-With': 'XMLHttpRequest' };

interface WebShopRequestOptions {
  query?: QueryParameters;
  json?: object;
  form?: QueryParameters;
  textAllowed?: boolean;
  isRepeatable?: boolean;
}

/**
 * Sends a request to the web shop's site instead of the backend's API, so it needs no token. With a `query`, this is a
 * GET request, otherwise a POST request.
 */
export function requestFromWebShop<Response>(
  path: readonly string[],
  { query, ...options }: WebShopRequestOptions,
) {
  const { country, lang } = runtimePageProps;
  return request<Response>(buildUrl(getApiBaseUrl(BUILD_CONCEPT), [country, lang, ...path], query), {
    ...(query ? {} : { method: 'POST', headers: AJAX_HEADERS }),
    ...options,
  });
}
