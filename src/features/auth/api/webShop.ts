import { getApiBaseUrl } from '@/config/apiConfig';
import { BUILD_CONCEPT, runtimePageProps } from '@/config/build';
import { buildUrl, type Query, request } from '@/services/http';

export const FROM_SCRIPT = { 'X-Requested-With': 'XMLHttpRequest' };

interface WebShopCall {
  query?: Query;
  json?: object;
  form?: Query;
  textAllowed?: boolean;
  isRepeatable?: boolean;
}

/** Asks a resource of the web shop itself, which wants no token. Whatever has a body is posted. */
export function askWebShop<Answer>(path: readonly string[], { query, ...call }: WebShopCall) {
  const { country, lang } = runtimePageProps;
  return request<Answer>(buildUrl(getApiBaseUrl(BUILD_CONCEPT), [country, lang, ...path], query), {
    ...(query ? {} : { method: 'POST', headers: FROM_SCRIPT }),
    ...call,
  });
}
