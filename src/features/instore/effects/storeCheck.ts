/** Whether the shopper stands in a store that lets them pay by themselves. */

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

type Page = 'cart' | 'payment';
type Position = Awaited<ReturnType<typeof getUserGeoLocation>>['location'];

/** What lies in another store's cart can't be bought here. A signed-in shopper finds it there again. */
function* saveCurrentStore(code: string): SagaGenerator<void> {
  const { _kvnInstoreCode: last } = yield* call(getUserStatusDetails);
  if (code !== last) yield* clearInstoreCart();
  yield* call(instoreCode.keep, code);
}

/** "far": from all stores. "refused": by the one that they stand in. */
type StoreStatus = 'here' | 'far' | 'refused';

function* checkStoreAt({ latitude, longitude }: Position, page: Page): SagaGenerator<StoreStatus> {
  const { selfCheckout } = yield* select(getReactConfigStateSelector);
  const maxRadius = selfCheckout?.storeDetailsMaxRadius ?? 0.2;
  const answer = yield* requestWithTimeout(fetchStoreDetailsApi, { latitude, longitude, maxRadius });
  const [store] = answer.storeList ?? [];
  if (store?.storeCode) yield* saveCurrentStore(store.storeCode);
  yield* put({ type: FETCH_STORE_DETAILS.FULFILLED, payload: answer });
  if (!store) {
    yield* put(flagUserFarAwayFromStore());
    yield* put(resetFlagStoreEligibleForSelfCheckout());
    const event = {
      eventName: 'selfCheckoutStoreUnavailability',
      eventCategory: 'Self Checkout',
      eventAction: 'Far away notification',
      eventLabel: page,
    };
    void newGaEventTracker(event, 'selfCheckoutEvent');
    return 'far';
  }
  if (!store.selfCheckoutEnabled) {
    yield* put(flagStoreNotEligibleForSelfCheckout());
    return 'refused';
  }
  yield* put(flagStoreEligibleForSelfCheckout());
  yield* put(flagUserNearbyStore());
  return 'here';
}

const getLastStoreStatus = ({ selfCheckoutReducer: last }: RootState): StoreStatus => {
  if (last.isStoreEligibleForSelfCheckout === false) return 'refused';
  return last.isUserNearbyStore ? 'here' : 'far';
};

/**
 * "elsewhere": in another store than the basket on the page. Without a position, what was found last decides. Fails where
 * the services can't tell.
 */
export function* checkStoreStatus(page: Page): SagaGenerator<StoreStatus | 'elsewhere'> {
  const { _kvnInstoreCode: storeOfCart } = yield* call(getUserStatusDetails);
  const { isSuccess, location } = yield* call(getUserGeoLocation);
  const standing = isSuccess ? yield* checkStoreAt(location, page) : yield* select(getLastStoreStatus);
  const { _kvnInstoreCode: store } = yield* call(getUserStatusDetails);
  return standing === 'here' && store !== storeOfCart ? 'elsewhere' : standing;
}

export const showNotAvailableModal = () =>
  put(showLocationModal({ type: 'SHOW_INSTORE_NOT_AVAILABLE_MODAL' }));

const TIMEOUT_ERROR_CODE = 3;

export const watchUserLocationCheck = watch(
  HANDLE_USER_LOCATION_CHECK,
  'latest',
  function* handleUserLocationCheck({ payload: { retryCount = 0 } }: StartAction<LocationCheckOptions>) {
    const tellFailed = (error: object) =>
      put(showLocationModal({ type: 'SHOW_LOCATION_FETCH_FAILED_MODAL', data: { retryCount, error } }));
    yield* put(resetLocationModal());
    yield* withLoadingState(
      showInstoreLocationCheckProcessing,
      hideInstoreLocationCheckProcessing,
      function* look() {
        try {
          const { location, locationError } = yield* call(getUserGeoLocation);
          if (locationError?.code === 1) {
            yield* put(showLocationModal({ type: 'SHOW_LOCATION_PEMISSION_MODAL' }));
          } else if (locationError) {
            // A device that can't tell never will.
            if (locationError.code) yield* tellFailed(locationError);
          } else {
            const standing = yield* checkStoreAt(location, 'cart');
            if (standing === 'here') yield* put({ type: ON_AFTER_SELF_CHECKOUT_BASKET_PAGE_LOAD_SAGA });
            if (standing === 'refused') yield* showNotAvailableModal();
          }
        } catch (error) {
          logFailure('Looking for a store:', error);
          yield* tellFailed({ code: TIMEOUT_ERROR_CODE });
        }
      },
    );
  },
);

/** Once the shopper has been found in a store, or in none, the remembered one no longer counts. */
export const watchStoreDetailsById = watch(
  FETCH_STORE_DETAILS_BY_ID.START,
  'every',
  cancelOn(
    FETCH_STORE_DETAILS.FULFILLED,
    createRequestWorker(FETCH_STORE_DETAILS_BY_ID, fetchStoreDetailsByStoreIdApi),
  ),
);
