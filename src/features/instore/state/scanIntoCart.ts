/** For shoppers who pay in the store by themselves: what they scan goes into their basket there. */
import type { CartSummary } from '@/features/basket/state/headerCart';
import { requestActions } from '@/services/slices/requestSlice';
import type { RootState } from '@/shell/store/reducers';
import { INSTORE_ENTRY_COUNT, INSTORE_ITEM_SEARCH } from './actionTypes';

/** Looks a tag up in this store and puts what it hangs on into the basket. */
export const { init: instoreItemSearchInit, start: instoreItemSearch } = requestActions<
  { barcode: string },
  object
>(INSTORE_ITEM_SEARCH);
export const itemSearch = {
  init: instoreItemSearchInit,
  start: instoreItemSearch,
  read: (state: RootState) => state.instoreItemSearchReducer,
};

/** What was scanned last is on its way into the basket. */
export const isItemBeingAdded = (state: RootState) =>
  state.instoreItemSearchReducer.fetching || state.instoreAddToBasketReducer.fetching;
/** It isn't in the basket. */
export const hasLastScanFailed = (state: RootState) =>
  !!(state.instoreItemSearchReducer.error || state.instoreAddToBasketReducer.error);

export const INSTORE_SCAN_FAILED =
  'Unable to scan the barcode, please try again or enter the number below the barcode manually';

/** How much is in the basket, where its rows aren't shown. */
export const instoreEntryCount = {
  ...requestActions<Record<never, never>, CartSummary>(INSTORE_ENTRY_COUNT),
  read: (state: RootState) => state.selfCheckoutReducer.entryCountDetails,
};
