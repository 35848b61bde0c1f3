import { BUILD_CONCEPT } from '@/config/build';
import type { Shopper } from '@/services/session/shopper';
import type { StoreDetailsResponse } from '../state/store';
import { siteRequest } from './request';

const conceptCode = BUILD_CONCEPT.toUpperCase();

interface StoreSearchQuery {
  latitude: string | number;
  longitude: string | number;
  /** In the services' own unit. */
  maxRadius: number;
}

/** Stores around the place, nearest first. */
export const fetchStoreDetailsApi = (place: StoreSearchQuery) =>
  siteRequest<StoreDetailsResponse>({
    path: ['getStore', 'byLatLong'],
    query: { ...place, conceptCode },
  });

/** The store that the phone remembers. */
export const fetchStoreDetailsByStoreIdApi = async (
  _query: object,
  { status }: Shopper,
): Promise<StoreDetailsResponse> =>
  status._kvnInstoreCode
    ? siteRequest({ path: ['getStore', status._kvnInstoreCode], query: { conceptCode } })
    : {};
