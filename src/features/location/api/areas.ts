/** Requests for delivery areas. They go to the web shop itself, not to the backend's API. */
import { getApiBaseUrl } from '@/config/apiConfig';
import { BUILD_CONCEPT, runtimePageProps } from '@/config/build';
import { buildUrl, type QueryParameters, request } from '@/services/http';

const buildAddressUrl = (resource: string, query: QueryParameters) => {
  const { country, lang } = runtimePageProps;
  return buildUrl(getApiBaseUrl(BUILD_CONCEPT), [country, lang, 'address', resource], query);
};

export const fetchAreas = () =>
  request<object[]>(
    buildAddressUrl('areaAndRegion', { countryIso: runtimePageProps.country.toUpperCase() }),
    {
      textAllowed: true,
    },
  );

export const saveLocation = ({ areaCode }: { areaCode: string }) =>
  request<object>(buildAddressUrl('saveLocation', { areaCode }), { method: 'POST', textAllowed: true });
