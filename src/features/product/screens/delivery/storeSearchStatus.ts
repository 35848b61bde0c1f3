import type { NearbyStoresResponse } from '../../state/availability';

interface StoreSearchState extends NearbyStoresResponse {
  isFetching: boolean;
  hasFailed: boolean;
  /** Whether the pincode in the field has been searched for. */
  isSubmitted: boolean;
}

/** `noneNearby` means that stores further away may have the product. */
export type StoreSearchStatus =
  'notSearched' | 'loading' | 'storesFound' | 'noneNearby' | 'noneAnywhere' | 'invalidPincode' | 'failed';

const STATUS_BY_MESSAGE: Readonly<Record<string, StoreSearchStatus>> = {
  NO_NEARBY_STORES_FOUND: 'noneNearby',
  NEARBY_STORES_FOUND: 'storesFound',
  STORES_FOUND: 'storesFound',
  INVALID_OR_UNSERVICEABLE_PINCODE: 'invalidPincode',
  NO_STORES_FOUND: 'noneAnywhere',
};

export function getStoreSearchStatus({
  isFetching,
  hasFailed,
  isSubmitted,
  message = '',
  nearByStores,
}: StoreSearchState) {
  if (!isSubmitted) return 'notSearched';
  if (isFetching) return 'loading';
  const status = hasFailed ? 'failed' : (STATUS_BY_MESSAGE[message] ?? 'failed');
  // The backend may report found stores, but send an empty list.
  const isListEmpty = !nearByStores?.length;
  return status === 'storesFound' && isListEmpty ? 'noneAnywhere' : status;
}
