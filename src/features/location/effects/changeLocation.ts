/**
 * Changes the delivery location to the one that the shopper has chosen. Then refreshes the page where they chose it,
 * and the page that they have opened since.
 */
import type { UnknownAction } from 'redux';
import { call, delay, put, race, type SagaGenerator, select, take } from 'typed-redux-saga';
import { PERSONALISATION_GET_GEOSEGMENT_REQUEST } from '@/config/actionTypes';
import { INTERNET_NOT_WORKING } from '@/config/appConstants';
import { BUILD_CONCEPT } from '@/config/build';
import { hideBasketProcessing } from '@/features/basket/state/page';
import { fetchPinCodeServiceabilityDetails } from '@/features/basket/state/requests';
import { homePageInit, homePageRequest, setHomePageReloadFlag } from '@/features/home/state/homePage';
import { getProductPageResponse } from '@/features/product/state/productPage';
import { logForDeveloper } from '@/platform/log';
import { waitForConfiguration } from '@/services/configuration/fetchConfiguration';
import { ApiError } from '@/services/http';
import { NavigationService } from '@/services/navigation/navigationService';
import { requestAnonymously, requestAsShopper } from '@/services/session/shopper';
import { withCleanup } from '@/services/withCleanup';
import { type StartAction, watch } from '@/services/workers';
import { findDevicePosition } from '../api/devicePosition';
import { fetchGeoSegmentApi, type LocationQuery } from '../api/geoSegment';
import { resetChosenLocation } from '../state/chosenLocation';
import {
  type ChangeLocationRequest,
  changeLocationSuccess,
  type GeoSegmentResponse,
  getDeliveryLocation,
  hideLocationProcessing,
  isLocationServed,
  setLocationError,
  showLocationProcessing,
} from '../state/deliveryLocation';
import { getLocationDrawer, hideLocationDrawer, resetLocationDrawerData } from '../state/drawer';
import {
  getPinDetailsResponse,
  type PinDetailsRequest,
  pinDetails,
  pinDetailsFailure,
  pinDetailsInit,
  pinDetailsReset,
} from '../state/pinDetails';
import { storeLocation, storePincodeForWebCheckout } from '../state/storedLocation';
import { locationTexts } from '../state/texts';
import { loadDefaultAddress } from './addresses';

const { START } = PERSONALISATION_GET_GEOSEGMENT_REQUEST;
const { FAILED: UNEXPECTED_ERROR } = locationTexts;
const DRAWER_CLOSING_MS = 500;

/**
 * Actions that refresh each page for a new location. They also replace the product's delivery estimate for the old
 * location: the product page loads a new one, the other pages only remove it.
 */
const REFRESH_ACTIONS: Readonly<Record<string, (request: PinDetailsRequest) => readonly UnknownAction[]>> = {
  UberHome: () => [pinDetailsReset(), homePageInit(), homePageRequest({})],
  Cart: ({ pincode }) => [pinDetailsReset(), fetchPinCodeServiceabilityDetails({ pinCode: pincode })],
  Product: (request) => [pinDetailsInit(), pinDetails(request)],
};

/** A location that the shop delivers to, or the error message for the shopper. */
type LocationResult = { location: GeoSegmentResponse; addressId?: string } | { errorMessage: string };

const NOT_SERVED: LocationResult = { errorMessage: locationTexts.NON_SERVICEABLE_PINCODE_MESSAGE };

function* fetchLocation(query: LocationQuery, addressId?: string): SagaGenerator<LocationResult> {
  // The result for a pincode is the same for all shoppers, so that request doesn't need their token.
  const sendRequest = 'pincode' in query ? requestAnonymously : requestAsShopper;
  const location = yield* sendRequest(fetchGeoSegmentApi, query);
  return isLocationServed(location) ? { location, addressId } : NOT_SERVED;
}

/** Finds the location at the device's position or the chosen pincode. Without either, uses the default address. */
function* findRequestedLocation(request: ChangeLocationRequest): SagaGenerator<LocationResult> {
  // The pages that are refreshed afterwards read their settings from the configuration.
  yield* waitForConfiguration({ concept: BUILD_CONCEPT });
  const { usesDevicePosition, pincode, addressId } = request;
  if (usesDevicePosition) {
    const { location, error } = yield* call(findDevicePosition);
    return error ? { errorMessage: error.message } : yield* fetchLocation(location);
  }
  const isLocationChosen = pincode || addressId;
  const address = isLocationChosen ? { postalCode: pincode, id: addressId } : yield* loadDefaultAddress();
  if (!address?.postalCode) return NOT_SERVED;
  return yield* fetchLocation({ pincode: address.postalCode }, address.id);
}

function* hideLoadingStates(): SagaGenerator<void> {
  yield* put(hideLocationProcessing());
  yield* put(hideBasketProcessing());
}

/**
 * Refreshes the page where the shopper has chosen the location (`page`), and the current page if they have opened
 * another one since.
 */
export function* refreshPagesForLocation({
  pincode = '',
  page = '',
  pid,
}: ChangeLocationRequest): SagaGenerator<void> {
  const pageNames = [page];
  const currentPage = NavigationService.getCurrentRouteName();
  const hasOpenedAnotherPage = currentPage !== page;
  // The home page refreshes itself when the shopper opens it.
  const reloadsItself = currentPage === 'UberHome';
  if (hasOpenedAnotherPage && !reloadsItself) pageNames.push(currentPage);
  // Use the product that is shown now, because the shopper may have opened another one since.
  const { code: productCode = pid } = (yield* select(getProductPageResponse)).data;
  for (const pageName of pageNames) {
    const actions = REFRESH_ACTIONS[pageName]?.({ pincode, page: pageName, pid: productCode }) ?? [];
    for (const action of actions) yield* put(action);
  }
}

/** State of the location drawer. It is a new object each time the drawer is opened. */
type DrawerState = ReturnType<typeof getLocationDrawer>;

/** Closes the drawer in which the location was chosen, unless the shopper has closed and opened it again since. */
function* closeDrawer(drawerAtChoice: DrawerState): SagaGenerator<void> {
  const drawer = yield* select(getLocationDrawer);
  const wasReopened = drawer.show && drawer !== drawerAtChoice;
  if (wasReopened) return;
  if (drawer.show) {
    yield* put(hideLocationDrawer());
    // Wait until the drawer has closed. Otherwise, it would show its first step again while it closes.
    yield* delay(DRAWER_CLOSING_MS);
  }
  yield* put(resetLocationDrawerData());
}

/** Stores the new location, closes the drawer, and refreshes the pages that depend on the location. */
function* changeDeliveryLocation(
  location: GeoSegmentResponse,
  addressId: string | undefined,
  { page = '', pid }: ChangeLocationRequest,
  drawerAtChoice: DrawerState,
): SagaGenerator<void> {
  const { pincode = '', geosegment } = location;
  // Store the location first, so that pages which load in the meantime already use it.
  yield* call(storeLocation, { ...location, addressId });
  const isOutsideCheckout = page !== 'newCheckout';
  if (isOutsideCheckout) yield* call(storePincodeForWebCheckout, pincode);
  const previousLocation = yield* select(getDeliveryLocation);
  yield* put(changeLocationSuccess(location));
  // The home page may still be open below this page. Each geo segment has its own home page, so reload the home page if
  // the segment has changed.
  const hasSegmentChanged = geosegment !== previousLocation.geosegment;
  if (page !== 'UberHome' && hasSegmentChanged) yield* put(setHomePageReloadFlag(true));
  yield* closeDrawer(drawerAtChoice);
  yield* hideLoadingStates();
  yield* refreshPagesForLocation({ pincode, page, pid });
}

/** State of the product page's pincode form when it was submitted, or false if the location was chosen elsewhere. */
type SubmittedForm = ReturnType<typeof getPinDetailsResponse> | false;

/**
 * Dispatches an action for the product page's pincode form, unless the shopper has left this page or submitted the form
 * again in the meantime.
 */
function* updateFormIfUnchanged(submittedForm: SubmittedForm, action: UnknownAction): SagaGenerator<void> {
  const currentForm = yield* select(getPinDetailsResponse);
  if (currentForm === submittedForm) yield* put(action);
}

/** Shows the error in the drawer and in the submitted pincode form. The delivery location stays the same. */
function* showLocationError(
  submittedForm: SubmittedForm,
  messageInDrawer: string,
  messageInForm = messageInDrawer,
): SagaGenerator<void> {
  yield* put(setLocationError({ errorMessage: messageInDrawer }));
  yield* updateFormIfUnchanged(submittedForm, pinDetailsFailure({ message: messageInForm }));
  yield* hideLoadingStates();
}

/** Finds the chosen location, and makes it the delivery location. If this fails, shows an error. */
function* chooseLocation(request: ChangeLocationRequest, submittedForm: SubmittedForm): SagaGenerator<void> {
  const drawerAtChoice = yield* select(getLocationDrawer);
  yield* put(showLocationProcessing());
  try {
    const { result } = yield* race({
      result: call(findRequestedLocation, request),
      newerChoice: take(START),
    });
    const hasNewerChoice = !result;
    if (hasNewerChoice) {
      yield* updateFormIfUnchanged(submittedForm, pinDetailsReset());
    } else if ('errorMessage' in result) {
      yield* showLocationError(submittedForm, result.errorMessage);
    } else {
      yield* changeDeliveryLocation(result.location, result.addressId, request, drawerAtChoice);
    }
  } catch (error) {
    logForDeveloper(error);
    // The shop may deliver to the chosen address, so deselect it instead of marking it as not served.
    yield* put(resetChosenLocation());
    // Only the form has a message of its own for a missing connection.
    const messageInForm = error instanceof ApiError ? UNEXPECTED_ERROR : INTERNET_NOT_WORKING;
    yield* showLocationError(submittedForm, UNEXPECTED_ERROR, messageInForm);
  }
}

export const watchLocationChange = watch(
  START,
  'every',
  function* handleLocationChange({ payload }: StartAction<ChangeLocationRequest>) {
    const submittedForm = !!payload.fromPdp && (yield* select(getPinDetailsResponse));
    yield* withCleanup(
      () => chooseLocation(payload, submittedForm),
      function* cleanUp(wasCancelled) {
        if (!wasCancelled) return;
        yield* updateFormIfUnchanged(submittedForm, pinDetailsReset());
        yield* hideLoadingStates();
      },
    );
  },
);

/** Names under which the web shop uses this code. */
export { watchLocationChange as watchPersonalisationGetGeoSegment };
