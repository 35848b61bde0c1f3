/** Requests and state for scanning products into the basket of a store with self-checkout. */
import type { CartSummary } from '@/features/basket/state/headerCart';
import { createRequestActions } from '@/services/slices/requestSlice';
import type { RootState } from '@/shell/store/reducers';
import { INSTORE_ENTRY_COUNT, INSTORE_ITEM_SEARCH } from './actionTypes';

/** Searches the store for the product with this barcode, and adds it to the basket. */
export const { init: instoreItemSearchInit, start: instoreItemSearch } = createRequestActions<
  { barcode: string },
  object
>(INSTORE_ITEM_SEARCH);
export const itemSearch = {
  init: instoreItemSearchInit,
  start: instoreItemSearch,
  read: (state: RootState) => state.instoreItemSearchReducer,
};

/** Checks whether the last scanned product is still being added to the basket. */
export const isItemBeingAdded = (state: RootState) =>
  state.instoreItemSearchReducer.fetching || state.instoreAddToBasketReducer.fetching;
/** Checks whether the last scanned product couldn't be added to the basket. */
export const hasLastScanFailed = (state: RootState) =>
  !!(state.instoreItemSearchReducer.error || state.instoreAddToBasketReducer.error);

export const INSTORE_SCAN_FAILED =
  'Unable to scan the barcode, please try again or enter the number below the barcode manually';

/** Loads the number of products in the basket. The scanner shows only this number. */
export const instoreEntryCount = {
  ...createRequestActions<Record<never, never>, CartSummary>(INSTORE_ENTRY_COUNT),
  read: (state: RootState) => state.selfCheckoutReducer.entryCountDetails,
};
