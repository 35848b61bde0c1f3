/** Finds out whether the shopper is in a store with self-checkout. */

import { call, put, type SagaGenerator, select } from 'typed-redux-saga';
import { requestWithTimeout } from '@/features/checkout/effects/checkoutRequests';
import { logFailure } from '@/platform/log';
import { getReactConfigStateSelector } from '@/services/configuration/configSelectors';
import { newGaEventTracker } from '@/services/reports';
import { instoreCode } from '@/services/session/instoreIds';
import { getUserGeoLocation } from '@/services/session/loyaltyMember';
import { getUserStatusDetails } from '@/services/session/userStatus';
import { withLoadingState } from '@/services/withCleanup';
import { cancelOn, createRequestWorker, type StartAction, watch } from '@/services/workers';
import type { RootState } from '@/shell/store/reducers';
import { fetchStoreDetailsApi, fetchStoreDetailsByStoreIdApi } from '../api/store';
import {
  FETCH_STORE_DETAILS,
  FETCH_STORE_DETAILS_BY_ID,
  HANDLE_USER_LOCATION_CHECK,
  ON_AFTER_SELF_CHECKOUT_BASKET_PAGE_LOAD_SAGA,
} from '../state/actionTypes';
import type { LocationCheckOptions } from '../state/requests';
import {
  flagStoreEligibleForSelfCheckout,
  flagStoreNotEligibleForSelfCheckout,
  flagUserFarAwayFromStore,
  flagUserNearbyStore,
  hideInstoreLocationCheckProcessing,
  resetFlagStoreEligibleForSelfCheckout,
  resetLocationModal,
  showInstoreLocationCheckProcessing,
  showLocationModal,
} from '../state/store';
import { clearInstoreCart } from './cart';

/** Page from which the check is started. Analytics reports it. */
type Page = 'cart' | 'payment';
type Position = Awaited<ReturnType<typeof getUserGeoLocation>>['location'];

/**
 * Saves the store where the shopper is. Clears the cart of another store, because it can only be paid there. A signed-in
 * shopper finds it again when they return to that store.
 */
function* saveCurrentStore(storeCode: string): SagaGenerator<void> {
  const { _kvnInstoreCode: previousStoreCode } = yield* call(getUserStatusDetails);
  if (storeCode !== previousStoreCode) yield* clearInstoreCart();
  yield* call(instoreCode.keep, storeCode);
}

const reportFarAway = (page: Page) =>
  void newGaEventTracker(
    {
      eventName: 'selfCheckoutStoreUnavailability',
      eventCategory: 'Self Checkout',
      eventAction: 'Far away notification',
      eventLabel: page,
    },
    'selfCheckoutEvent',
  );

/** Where the shopper is: in a store with self-checkout, in one that has only tills, or far away from all stores. */
type StoreStatus = 'inStore' | 'onlyTills' | 'farAway';

/** Looks for a store at this position, and stores the result for the pages. */
function* findStoreAt({ latitude, longitude }: Position, page: Page): SagaGenerator<StoreStatus> {
  const { selfCheckout } = yield* select(getReactConfigStateSelector);
  const maxRadius = selfCheckout?.storeDetailsMaxRadius ?? 0.2;
  const response = yield* requestWithTimeout(fetchStoreDetailsApi, { latitude, longitude, maxRadius });
  const [store] = response.storeList ?? [];
  if (store?.storeCode) yield* saveCurrentStore(store.storeCode);
  yield* put({ type: FETCH_STORE_DETAILS.FULFILLED, payload: response });
  if (!store) {
    yield* put(flagUserFarAwayFromStore());
    yield* put(resetFlagStoreEligibleForSelfCheckout());
    reportFarAway(page);
    return 'farAway';
  }
  if (!store.selfCheckoutEnabled) {
    yield* put(flagStoreNotEligibleForSelfCheckout());
    return 'onlyTills';
  }
  yield* put(flagStoreEligibleForSelfCheckout());
  yield* put(flagUserNearbyStore());
  return 'inStore';
}

const getLastStoreStatus = ({ selfCheckoutReducer }: RootState): StoreStatus => {
  const { isStoreEligibleForSelfCheckout, isUserNearbyStore } = selfCheckoutReducer;
  if (isStoreEligibleForSelfCheckout === false) return 'onlyTills';
  return isUserNearbyStore ? 'inStore' : 'farAway';
};

/**
 * Checks where the shopper is now. Returns "inOtherStore" if the cart on the page belongs to another store than this
 * one. If the phone doesn't know its position, returns the result of the last check. Throws if the request fails.
 */
export function* checkStoreStatus(page: Page): SagaGenerator<StoreStatus | 'inOtherStore'> {
  const { _kvnInstoreCode: storeOfCart } = yield* call(getUserStatusDetails);
  const { isSuccess, location } = yield* call(getUserGeoLocation);
  const status = isSuccess ? yield* findStoreAt(location, page) : yield* select(getLastStoreStatus);
  const { _kvnInstoreCode: currentStore } = yield* call(getUserStatusDetails);
  const isOtherStore = currentStore !== storeOfCart;
  return status === 'inStore' && isOtherStore ? 'inOtherStore' : status;
}

export const showNotAvailableModal = () =>
  put(showLocationModal({ type: 'SHOW_INSTORE_NOT_AVAILABLE_MODAL' }));

/** Error codes of the device's location service. */
const PERMISSION_DENIED_CODE = 1;
const TIMEOUT_CODE = 3;

/** Finds the shopper's store and loads their basket there. If that isn't possible, shows a modal that says why. */
function* findStoreAndLoadBasket(retryCount: number): SagaGenerator<void> {
  const showLocationError = (error: object) =>
    put(showLocationModal({ type: 'SHOW_LOCATION_FETCH_FAILED_MODAL', data: { retryCount, error } }));
  try {
    const { location, locationError } = yield* call(getUserGeoLocation);
    if (locationError?.code === PERMISSION_DENIED_CODE) {
      yield* put(showLocationModal({ type: 'SHOW_LOCATION_PEMISSION_MODAL' }));
      return;
    }
    if (locationError) {
      // The code is 0 if the device can't determine its position at all. A retry wouldn't help, so show no modal.
      if (locationError.code) yield* showLocationError(locationError);
      return;
    }
    const status = yield* findStoreAt(location, 'cart');
    if (status === 'inStore') yield* put({ type: ON_AFTER_SELF_CHECKOUT_BASKET_PAGE_LOAD_SAGA });
    if (status === 'onlyTills') yield* showNotAvailableModal();
  } catch (error) {
    logFailure('Looking for a store:', error);
    yield* showLocationError({ code: TIMEOUT_CODE });
  }
}

export const watchUserLocationCheck = watch(
  HANDLE_USER_LOCATION_CHECK,
  'latest',
  function* handleUserLocationCheck({ payload: { retryCount = 0 } }: StartAction<LocationCheckOptions>) {
    yield* put(resetLocationModal());
    yield* withLoadingState(showInstoreLocationCheckProcessing, hideInstoreLocationCheckProcessing, () =>
      findStoreAndLoadBasket(retryCount),
    );
  },
);

/** The request is cancelled as soon as the app has checked the shopper's position, because only that counts then. */
export const watchStoreDetailsById = watch(
  FETCH_STORE_DETAILS_BY_ID.START,
  'every',
  cancelOn(
    FETCH_STORE_DETAILS.FULFILLED,
    createRequestWorker(FETCH_STORE_DETAILS_BY_ID, fetchStoreDetailsByStoreIdApi),
  ),
);
