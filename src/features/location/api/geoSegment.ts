import { GET_GEOSEGMENT_API_METHOD_NAME } from '@/config/appConstants';
import { commerceRequest, JSON_HEADERS } from '@/services/http';
import type { GeoSegmentResponse } from '../state/geoSegment';

export type LocationQuery = { pincode: string } | { latitude: number; longitude: number };

/** A place that the shop doesn't deliver to is an answer too, not a failure. */
export const personalisationGetGeoSegmentApi = (place: LocationQuery, { token }: { token: string }) =>
  commerceRequest<GeoSegmentResponse>({
    apiName: GET_GEOSEGMENT_API_METHOD_NAME,
    path:
      'pincode' in place
        ? ['geosegment', 'pincode', place.pincode]
        : ['lat', place.latitude, 'long', place.longitude, 'geosegment'],
    query: { fields: 'FULL' },
    headers: JSON_HEADERS,
    token,
  });
