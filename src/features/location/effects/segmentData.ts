/** Finds the shopper's location and segments, which decide what the home page shows. */
import { all, call, put, type SagaGenerator, select } from 'typed-redux-saga';
import { COOKIE_NAME_FOR_ADDRESSID, COOKIE_NAME_FOR_PIN_CODE } from '@/config/appConstants';
import { BUILD_CONCEPT } from '@/config/build';
import { resetPinCodeServiceabilityState } from '@/features/basket/state/forms';
import { logForDeveloper } from '@/platform/log';
import { getOrLoadConfiguration as waitForConfiguration } from '@/services/configuration/fetchConfiguration';
import { requestAsShopper } from '@/services/session/shopper';
import { isShopperSignedIn } from '@/services/session/userStatus';
import { getKey } from '@/services/storage';
import { withLoadingState } from '@/services/withCleanup';
import { personalisationGetGeoSegmentApi } from '../api/geoSegment';
import { personalisationGetGeoUserSegmentApi } from '../api/userSegments';
import { resetUserSelectedData } from '../state/chosenLocation';
import {
  type GeoSegmentResponse,
  getGeoSegmentApiResponseData,
  hidePersonalisationProcessing,
  isLocationServed,
  personalisationGetGeoSegmentSuccess,
  resetPersonalisationGetGeoSegmentState,
  showPersonalisationProcessing,
} from '../state/geoSegment';
import { pinDetailsReset } from '../state/pinDetails';
import {
  manageGeoSegmentCookies as storeLocation,
  storePincodeForWebCheckout,
} from '../state/storedLocation';
import { personalisationGetGeoUserSegmentSuccess, type UserSegmentResponse } from '../state/userSegments';
import { getUserDefaultAddress } from './addresses';
import { refreshPagesForLocation } from './geoSegment';

interface LocationAndSegments {
  location?: GeoSegmentResponse;
  segments?: UserSegmentResponse;
}

const RESET_LOCATION_ACTIONS = [
  resetUserSelectedData(),
  resetPersonalisationGetGeoSegmentState(),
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
    const segments = yield* requestAsShopper(personalisationGetGeoUserSegmentApi, {});
    yield* put(personalisationGetGeoUserSegmentSuccess(segments));
    return segments;
  } catch (error) {
    logForDeveloper(error);
    return {};
  }
}

function* saveShopperLocation(location: GeoSegmentResponse, addressId: string): SagaGenerator<void> {
  yield* call(storePincodeForWebCheckout, location.pincode);
  yield* put(personalisationGetGeoSegmentSuccess(location));
  yield* call(storeLocation, { ...location, addressId });
}

function* getStoredOrDefaultAddress(storedPincode: string | undefined) {
  if (!storedPincode) return yield* getUserDefaultAddress();
  return { postalCode: storedPincode, id: yield* call(getKey<string>, COOKIE_NAME_FOR_ADDRESSID) };
}

/**
 * Looks up the shopper's location and segments, and stores them. The location is that of the stored pincode or, if there
 * is none, of the default address. If the shop no longer delivers there, removes the location from the store.
 */
function* getSegmentDataSsr(): SagaGenerator<LocationAndSegments> {
  const previousLocation = yield* select(getGeoSegmentApiResponseData);
  // The home page reads its settings from the configuration.
  yield* waitForConfiguration({ concept: BUILD_CONCEPT });
  const storedPincode = yield* call(getKey<string>, COOKIE_NAME_FOR_PIN_CODE);
  const address = yield* getStoredOrDefaultAddress(storedPincode);
  if (!address?.postalCode) return {};

  const { location, segments } = yield* all({
    location: requestAsShopper(personalisationGetGeoSegmentApi, { pincode: address.postalCode }),
    segments: fetchUserSegments(),
  });
  // If the shopper has chosen another location during the requests, use that one.
  const currentLocation = yield* select(getGeoSegmentApiResponseData);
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
export function* watchGetSegmentDataSsr() {
  try {
    const { location, segments } = yield* withLoadingState(
      showPersonalisationProcessing,
      hidePersonalisationProcessing,
      getSegmentDataSsr,
    );
    return { getGeoSegmentRes: location, geoUserSegmentRes: segments };
  } catch (error) {
    logForDeveloper(error);
    return {};
  }
}
