/** Finds out whether the shopper is in a store with self-checkout. */

import { call, put, type SagaGenerator, select } from 'typed-redux-saga';
import { requestWithTimeout } from '@/features/checkout/effects/checkoutRequests';
import { logFailure } from '@/platform/log';
import { getConfiguration } from '@/services/configuration/configSelectors';
import { reportAnalyticsEvent } from '@/services/reports';
import { instoreCode } from '@/services/session/instoreIds';
import { getUserGeoLocation } from '@/services/session/loyaltyMember';
import { readUserStatus } from '@/services/session/userStatus';
import { withLoadingState } from '@/services/withCleanup';
import { cancelOn, createRequestWorker, type StartAction, watch } from '@/services/workers';
import type { RootState } from '@/shell/store/reducers';
import { fetchLastVisitedStore, fetchNearbyStores } from '../api/store';
import {
  FETCH_STORE_DETAILS,
  FETCH_STORE_DETAILS_BY_ID,
  HANDLE_USER_LOCATION_CHECK,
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
import { clearInstoreCart, startReloadingBasket } from './cart';

/** Page that needs the shopper's location. Reported to analytics. */
type Page = 'cart' | 'payment';
type Position = Awaited<ReturnType<typeof getUserGeoLocation>>['location'];

/**
 * Saves the store where the shopper is. If they were in another store before, removes its cart from the phone, because
 * the cart can only be paid there. Signed-in shoppers see this cart again when they return to that store.
 */
function* switchStore(storeCode: string): SagaGenerator<void> {
  const { _kvnInstoreCode: previousStoreCode } = yield* call(readUserStatus);
  if (storeCode !== previousStoreCode) yield* clearInstoreCart();
  yield* call(instoreCode.save, storeCode);
}

const reportFarFromStore = (page: Page) =>
  void reportAnalyticsEvent(
    {
      eventName: 'selfCheckoutStoreUnavailability',
      eventCategory: 'Self Checkout',
      eventAction: 'Far away notification',
      eventLabel: page,
    },
    'selfCheckoutEvent',
  );

/** Where the shopper is: in a store with self-checkout, in a store without it, or far away from all stores. */
type ShopperLocation = 'inStore' | 'noSelfCheckout' | 'farAway';

/** Looks for a store at this position. If there is one, makes it the current store. Returns where the shopper is. */
function* switchToNearbyStore({ latitude, longitude }: Position, page: Page): SagaGenerator<ShopperLocation> {
  const { selfCheckout } = yield* select(getConfiguration);
  const maxRadius = selfCheckout?.storeDetailsMaxRadius ?? 0.2;
  const response = yield* requestWithTimeout(fetchNearbyStores, { latitude, longitude, maxRadius });
  const [store] = response.storeList ?? [];
  if (store?.storeCode) yield* switchStore(store.storeCode);
  yield* put({ type: FETCH_STORE_DETAILS.FULFILLED, payload: response });
  if (!store) {
    yield* put(flagUserFarAwayFromStore());
    yield* put(resetFlagStoreEligibleForSelfCheckout());
    reportFarFromStore(page);
    return 'farAway';
  }
  if (!store.selfCheckoutEnabled) {
    // The pages then ignore whether the shopper is near a store, so this needs no update.
    yield* put(flagStoreNotEligibleForSelfCheckout());
    return 'noSelfCheckout';
  }
  yield* put(flagStoreEligibleForSelfCheckout());
  yield* put(flagUserNearbyStore());
  return 'inStore';
}

const getLastShopperLocation = ({ selfCheckoutReducer }: RootState): ShopperLocation => {
  const { isStoreEligibleForSelfCheckout, isUserNearbyStore } = selfCheckoutReducer;
  if (isStoreEligibleForSelfCheckout === false) return 'noSelfCheckout';
  return isUserNearbyStore ? 'inStore' : 'farAway';
};

/**
 * Checks where the shopper is now. Returns "inOtherStore" if they are in a store, but the cart on the page belongs to
 * another one. If the phone doesn't know its position, returns the result of the last check. Throws if the request
 * fails.
 */
export function* checkShopperLocation(page: Page): SagaGenerator<ShopperLocation | 'inOtherStore'> {
  const { _kvnInstoreCode: previousStoreCode } = yield* call(readUserStatus);
  const { isSuccess, location: position } = yield* call(getUserGeoLocation);
  const shopperLocation = isSuccess
    ? yield* switchToNearbyStore(position, page)
    : yield* select(getLastShopperLocation);
  const { _kvnInstoreCode: currentStoreCode } = yield* call(readUserStatus);
  const isOtherStore = currentStoreCode !== previousStoreCode;
  return shopperLocation === 'inStore' && isOtherStore ? 'inOtherStore' : shopperLocation;
}

export const showNoSelfCheckoutModal = () =>
  put(showLocationModal({ type: 'SHOW_INSTORE_NOT_AVAILABLE_MODAL' }));

/** Error codes of the device's location service. */
const PERMISSION_DENIED_CODE = 1;
const TIMEOUT_CODE = 3;

/**
 * Finds the shopper's store and loads their basket there. If that isn't possible, shows a modal that says why, except
 * in two cases:
 * - The shopper is far away from all stores. The basket itself tells them to visit a store.
 * - The device can't determine positions at all. A retry wouldn't help.
 */
function* findStoreAndLoadBasket(retryCount: number): SagaGenerator<void> {
  const showLocationError = (error: object) =>
    put(showLocationModal({ type: 'SHOW_LOCATION_FETCH_FAILED_MODAL', data: { retryCount, error } }));
  try {
    const { location: position, locationError } = yield* call(getUserGeoLocation);
    if (locationError?.code === PERMISSION_DENIED_CODE) {
      yield* put(showLocationModal({ type: 'SHOW_LOCATION_PEMISSION_MODAL' }));
      return;
    }
    if (locationError) {
      // The code is 0 if the device can't determine positions at all.
      const canRetry = !!locationError.code;
      if (canRetry) yield* showLocationError(locationError);
      return;
    }
    const shopperLocation = yield* switchToNearbyStore(position, 'cart');
    if (shopperLocation === 'inStore') yield* startReloadingBasket();
    if (shopperLocation === 'noSelfCheckout') yield* showNoSelfCheckoutModal();
  } catch (error) {
    logFailure('Looking for a store:', error);
    // The position is known, but the request for the store has failed. As after a timeout, the modal offers a retry.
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

/**
 * Loads the store that the shopper visited last. Cancels the request as soon as the app has looked for a store at their
 * current position. Otherwise, a late response would replace the current store.
 */
export const watchStoreDetailsById = watch(
  FETCH_STORE_DETAILS_BY_ID.START,
  'every',
  cancelOn(
    FETCH_STORE_DETAILS.FULFILLED,
    createRequestWorker(FETCH_STORE_DETAILS_BY_ID, fetchLastVisitedStore),
  ),
);
