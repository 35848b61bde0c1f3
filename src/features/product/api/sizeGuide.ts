import { getApiBaseUrl } from '@/config/apiConfig';
import { BUILD_CONCEPT, runtimePageProps } from '@/config/build';
import { buildUrl, request } from '@/services/http';

/** A page of the web shop, which asks for no token. */
export const sizeGuide = ({ sizeGuideCode }: { sizeGuideCode: string }) =>
  request<unknown>(
    buildUrl(
      getApiBaseUrl(BUILD_CONCEPT),
      [runtimePageProps.country, runtimePageProps.lang, 'p', 'sizeGuide'],
      {
        code: sizeGuideCode,
      },
    ),
    { textAllowed: true },
  );
