/** State of the store at the shopper's location, and whether it has self-checkout. */
import { createDrawerSlice, createSliceWithActions } from '@/services/slices/plainSlice';
import { createRequestActions, createRequestSlice } from '@/services/slices/requestSlice';
import type { RootState } from '@/shell/store/reducers';
import { FETCH_STORE_DETAILS, FETCH_STORE_DETAILS_BY_ID } from './actionTypes';

/** Stores near the shopper. The app only uses the first one. The list is empty if no store is near. */
export interface StoreDetailsResponse {
  storeList?: { storeCode?: string; selfCheckoutEnabled?: boolean; streetName?: string; town?: string }[];
}

const storeByPositionReducer = createRequestSlice<StoreDetailsResponse>(FETCH_STORE_DETAILS);
const storeByIdReducer = createRequestSlice<StoreDetailsResponse>(FETCH_STORE_DETAILS_BY_ID);
/** The store from the last response, whether the app searched for it by position or by ID. */
export const storeDetailsReducer: typeof storeByPositionReducer = Object.assign(
  (...[state, action]: Parameters<typeof storeByPositionReducer>) =>
    storeByIdReducer(storeByPositionReducer(state, action), action),
  { types: [...storeByPositionReducer.types, ...storeByIdReducer.types] },
);
/** Returns the store at the shopper's location, or the one where they were last. */
export const getCurrentStore = (state: RootState) =>
  state.selfCheckoutReducer.storeDetails.data.storeList?.[0];

/** Loads the store that the shopper visited last, in case their current position isn't known. */
export const lastVisitedStore = {
  ...createRequestActions<Record<never, never>, StoreDetailsResponse>(FETCH_STORE_DETAILS_BY_ID),
  read: (state: RootState) => state.selfCheckoutReducer.storeDetails,
};

/** Whether the shopper is near a store. Null until the app has looked for one. */
export const {
  reducer: isUserNearbyStoreReducer,
  actions: { flagUserNearbyStore, flagUserFarAwayFromStore },
} = createSliceWithActions(null as boolean | null, {
  flagUserNearbyStore: ['USER_IS_NEARBY_STORE', () => true],
  flagUserFarAwayFromStore: ['USER_IS_FAR_AWAY_FROM_STORE', () => false],
});

/** Whether the store near the shopper has self-checkout. Null if the app hasn't found a store. */
export const {
  reducer: isStoreEligibleForSelfCheckoutReducer,
  actions: {
    flagStoreEligibleForSelfCheckout,
    flagStoreNotEligibleForSelfCheckout,
    resetFlagStoreEligibleForSelfCheckout,
  },
} = createSliceWithActions(null as boolean | null, {
  flagStoreEligibleForSelfCheckout: ['STORE_ELIGIBLE_FOR_SELF_CHECKOUT', () => true],
  flagStoreNotEligibleForSelfCheckout: ['STORE_NOT_ELIGIBLE_FOR_SELF_CHECKOUT', () => false],
  resetFlagStoreEligibleForSelfCheckout: ['RESET_STORE_ELIGIBLE_FOR_SELF_CHECKOUT', () => null],
});

export const {
  reducer: instoreLocationCheckProcessingReducer,
  actions: { showInstoreLocationCheckProcessing, hideInstoreLocationCheckProcessing },
} = createSliceWithActions(false, {
  showInstoreLocationCheckProcessing: ['INSTORE_LOCATION_CHECK_SHOW_PROCESSING_LOADER', () => true],
  hideInstoreLocationCheckProcessing: ['INSTORE_LOCATION_CHECK_HIDE_PROCESSING_LOADER', () => false],
});

export type LocationModal =
  | { type: 'SHOW_LOCATION_FETCH_FAILED_MODAL'; data: { retryCount?: number; error?: { code?: number } } }
  | {
      type:
        | 'SHOW_LOCATION_PEMISSION_MODAL'
        | 'SHOW_FAR_AWAY_FROM_STORE_MODAL'
        | 'SHOW_INSTORE_NOT_AVAILABLE_MODAL';
    };

export const {
  reducer: locationModalReducer,
  actions: { show: showLocationModal, hide: hideLocationModal, reset: resetLocationModal },
} = createDrawerSlice<LocationModal>('SHOW_LOCATION_MODAL', 'HIDE_LOCATION_MODAL', 'RESET_LOCATION_MODAL');
