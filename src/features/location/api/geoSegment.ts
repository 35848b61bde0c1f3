import { GET_GEOSEGMENT_API_METHOD_NAME } from '@/config/appConstants';
import { JSON_HEADERS, sendBackendRequest } from '@/services/http';
import type { GeoSegmentResponse } from '../state/deliveryLocation';

export type LocationQuery = { pincode: string } | { latitude: number; longitude: number };

/**
 * Fetches the city and the geo segment of a location. If the shop doesn't deliver there, the response has a `message`.
 */
export const fetchGeoSegmentApi = (location: LocationQuery, { token }: { token: string }) =>
  sendBackendRequest<GeoSegmentResponse>({
    apiName: GET_GEOSEGMENT_API_METHOD_NAME,
    path:
      'pincode' in location
        ? ['geosegment', 'pincode', location.pincode]
        : ['lat', location.latitude, 'long', location.longitude, 'geosegment'],
    query: { fields: 'FULL' },
    headers: JSON_HEADERS,
    token,
  });

/** Names under which the web shop uses this code. */
export { fetchGeoSegmentApi as personalisationGetGeoSegmentApi };
