/** Finds the shopper's location and segments, which decide what the home page shows. */
import { all, call, put, type SagaGenerator, select } from 'typed-redux-saga';
import { COOKIE_NAME_FOR_ADDRESSID, COOKIE_NAME_FOR_PIN_CODE } from '@/config/appConstants';
import { BUILD_CONCEPT } from '@/config/build';
import { resetPinCodeServiceabilityState } from '@/features/basket/state/forms';
import { logForDeveloper } from '@/platform/log';
import { waitForConfiguration } from '@/services/configuration/fetchConfiguration';
import { requestAsShopper } from '@/services/session/shopper';
import { isShopperSignedIn } from '@/services/session/userStatus';
import { readStoredValue } from '@/services/storage';
import { withLoadingState } from '@/services/withCleanup';
import { fetchGeoSegmentApi } from '../api/geoSegment';
import { fetchUserSegmentsApi } from '../api/userSegments';
import { resetChosenLocation } from '../state/chosenLocation';
import {
  changeLocationSuccess,
  type GeoSegmentResponse,
  getDeliveryLocation,
  hideLocationProcessing,
  isLocationServed,
  resetDeliveryLocation,
  showLocationProcessing,
} from '../state/deliveryLocation';
import { pinDetailsReset } from '../state/pinDetails';
import { storeLocation, storePincodeForWebCheckout } from '../state/storedLocation';
import { type UserSegmentResponse, userSegmentsSuccess } from '../state/userSegments';
import { loadDefaultAddress } from './addresses';
import { refreshPagesForLocation } from './changeLocation';

interface LocationAndSegments {
  location?: GeoSegmentResponse;
  segments?: UserSegmentResponse;
}

const RESET_LOCATION_ACTIONS = [
  resetChosenLocation(),
  resetDeliveryLocation(),
  pinDetailsReset(),
  resetPinCodeServiceabilityState(),
];

/**
 * Fetches the shopper's segments. Returns an empty object for a guest and after an error, because the home page can use
 * the location without them.
 */
function* fetchUserSegments(): SagaGenerator<UserSegmentResponse> {
  const isSignedIn = yield* call(isShopperSignedIn);
  if (!isSignedIn) return {};
  try {
    const segments = yield* requestAsShopper(fetchUserSegmentsApi, {});
    yield* put(userSegmentsSuccess(segments));
    return segments;
  } catch (error) {
    logForDeveloper(error);
    return {};
  }
}

function* saveShopperLocation(location: GeoSegmentResponse, addressId: string): SagaGenerator<void> {
  yield* call(storePincodeForWebCheckout, location.pincode);
  yield* put(changeLocationSuccess(location));
  yield* call(storeLocation, { ...location, addressId });
}

function* getStoredOrDefaultAddress(storedPincode: string | undefined) {
  if (!storedPincode) return yield* loadDefaultAddress();
  return { postalCode: storedPincode, id: yield* call(readStoredValue<string>, COOKIE_NAME_FOR_ADDRESSID) };
}

/**
 * Looks up the shopper's location and segments, and stores them. The location is that of the stored pincode or, if there
 * is none, of the default address. If the shop no longer delivers there, removes the location from the store.
 */
function* updateLocationAndSegments(): SagaGenerator<LocationAndSegments> {
  const previousLocation = yield* select(getDeliveryLocation);
  // The home page reads its settings from the configuration.
  yield* waitForConfiguration({ concept: BUILD_CONCEPT });
  const storedPincode = yield* call(readStoredValue<string>, COOKIE_NAME_FOR_PIN_CODE);
  const address = yield* getStoredOrDefaultAddress(storedPincode);
  if (!address?.postalCode) return {};

  const { location, segments } = yield* all({
    location: requestAsShopper(fetchGeoSegmentApi, { pincode: address.postalCode }),
    segments: fetchUserSegments(),
  });
  // If the shopper has chosen another location during the requests, use that one.
  const currentLocation = yield* select(getDeliveryLocation);
  if (currentLocation !== previousLocation) return { location: currentLocation, segments };

  if (isLocationServed(location)) {
    yield* saveShopperLocation(location, address.id);
    // If no location was stored before, the shopper may have opened a page that was loaded without one. Refresh it.
    if (!storedPincode) yield* refreshPagesForLocation(location);
  } else {
    // The location is returned all the same. It contains no geo segment, so the home page is requested without one.
    for (const reset of RESET_LOCATION_ACTIONS) yield* put(reset);
  }
  return { location, segments };
}

/**
 * Returns the shopper's location and segments, which each request for the home page contains. After an error, the result
 * is empty, and the home page is requested without them.
 */
export function* loadLocationAndSegments(): SagaGenerator<LocationAndSegments> {
  try {
    return yield* withLoadingState(showLocationProcessing, hideLocationProcessing, updateLocationAndSegments);
  } catch (error) {
    logForDeveloper(error);
    return {};
  }
}

/** Names under which the web shop uses this code. */
export { loadLocationAndSegments as watchGetSegmentDataSsr };
