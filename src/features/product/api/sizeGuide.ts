import { getApiBaseUrl } from '@/config/apiConfig';
import { BUILD_CONCEPT, runtimePageProps } from '@/config/build';
import { buildUrl, request } from '@/services/http';

/** Fetches a size chart, which is an HTML page of the web shop. */
export function fetchSizeGuide({ sizeGuideCode }: { sizeGuideCode: string }) {
  const { country, lang } = runtimePageProps;
  const url = buildUrl(getApiBaseUrl(BUILD_CONCEPT), [country, lang, 'p', 'sizeGuide'], {
    code: sizeGuideCode,
  });
  return request<unknown>(url, { textAllowed: true });
}

/** Names under which the web shop uses this code. */
export { fetchSizeGuide as sizeGuide };
