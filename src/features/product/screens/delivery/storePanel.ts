import type { NearByStoresResponse } from '../../state/availability';

interface Search extends NearByStoresResponse {
  isFetching: boolean;
  hasFailed: boolean;
  /** Whether what stands in the field is what was searched for. */
  isSubmitted: boolean;
}

export type StorePanel = 'prompt' | 'loading' | 'stores' | 'expand' | 'invalid' | 'none' | 'failed';

const RESULTS: Readonly<Record<string, StorePanel>> = {
  NO_NEARBY_STORES_FOUND: 'expand',
  NEARBY_STORES_FOUND: 'stores',
  STORES_FOUND: 'stores',
  INVALID_OR_UNSERVICEABLE_PINCODE: 'invalid',
  NO_STORES_FOUND: 'none',
};

/** What the sheet of stores shows below its pincode. */
export function storePanel({ isFetching, hasFailed, isSubmitted, message = '', nearByStores }: Search) {
  if (!isSubmitted) return 'prompt';
  if (isFetching) return 'loading';
  const panel = hasFailed ? 'failed' : (RESULTS[message] ?? 'failed');
  return panel === 'stores' && !nearByStores?.length ? 'none' : panel;
}
