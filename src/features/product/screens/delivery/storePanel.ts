import type { NearByStoresResponse } from '../../state/availability';

interface StoreSearchState extends NearByStoresResponse {
  isFetching: boolean;
  hasFailed: boolean;
  /** Whether the pincode in the field has been searched for. */
  isSubmitted: boolean;
}

export type StorePanel = 'prompt' | 'loading' | 'stores' | 'expand' | 'invalid' | 'none' | 'failed';

const PANELS_BY_RESULT: Readonly<Record<string, StorePanel>> = {
  NO_NEARBY_STORES_FOUND: 'expand',
  NEARBY_STORES_FOUND: 'stores',
  STORES_FOUND: 'stores',
  INVALID_OR_UNSERVICEABLE_PINCODE: 'invalid',
  NO_STORES_FOUND: 'none',
};

/** Returns what the store search shows below the pincode field. */
export function getStorePanel({
  isFetching,
  hasFailed,
  isSubmitted,
  message = '',
  nearByStores,
}: StoreSearchState) {
  if (!isSubmitted) return 'prompt';
  if (isFetching) return 'loading';
  const panel = hasFailed ? 'failed' : (PANELS_BY_RESULT[message] ?? 'failed');
  return panel === 'stores' && !nearByStores?.length ? 'none' : panel;
}
