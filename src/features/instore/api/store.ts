import { BUILD_CONCEPT } from '@/config/build';
import type { Shopper } from '@/services/session/shopper';
import type { StoreDetailsResponse } from '../state/store';
import { requestWebShop } from './storeRequests';

const conceptCode = BUILD_CONCEPT.toUpperCase();

interface StoreSearchQuery {
  latitude: string | number;
  longitude: string | number;
  /** Search radius, in the backend's own unit. */
  maxRadius: number;
}

/** Fetches the stores near a position, nearest first. */
export const fetchNearbyStores = (query: StoreSearchQuery) =>
  requestWebShop<StoreDetailsResponse>({
    path: ['getStore', 'byLatLong'],
    query: { ...query, conceptCode },
  });

/** Fetches the store that the shopper was last found in. Returns an empty record if there is none. */
export const fetchLastVisitedStore = async (
  _query: object,
  { status }: Shopper,
): Promise<StoreDetailsResponse> =>
  status._kvnInstoreCode
    ? requestWebShop({ path: ['getStore', status._kvnInstoreCode], query: { conceptCode } })
    : {};

/** Names under which the web shop uses this code. */
export { fetchLastVisitedStore as fetchStoreDetailsByStoreIdApi, fetchNearbyStores as fetchStoreDetailsApi };
