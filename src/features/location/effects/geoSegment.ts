/**
 * Changes the delivery location to the one that the shopper has chosen. Then refreshes the page where they chose it,
 * and the page that they have opened since.
 */
import type { UnknownAction } from 'redux';
import { call, delay, put, race, type SagaGenerator, select, take } from 'typed-redux-saga';
import { PERSONALISATION_GET_GEOSEGMENT_REQUEST } from '@/config/actionTypes';
import { COOKIE_NAME_FOR_HANDLING_PINCODE_ERRORS, INTERNET_NOT_WORKING } from '@/config/appConstants';
import { BUILD_CONCEPT } from '@/config/build';
import { hideBasketProcessing } from '@/features/basket/state/page';
import { fetchPinCodeServiceabilityDetails } from '@/features/basket/state/requests';
import { getUberHomePage, setHomePageReloadFlag, uberHomePageInit } from '@/features/home/state/homePage';
import { productPageResponse } from '@/features/product/state/productPage';
import { logForDeveloper } from '@/platform/log';
import { ensureConfiguration } from '@/services/configuration/fetchConfiguration';
import { ApiError } from '@/services/http';
import { NavigationService } from '@/services/navigation/navigationService';
import { requestAnonymously, requestAsShopper } from '@/services/session/shopper';
import { setKey } from '@/services/storage';
import { withCleanup } from '@/services/withCleanup';
import { type StartAction, watch } from '@/services/workers';
import { getUserGeoLocationPersonalisation } from '../api/devicePosition';
import { type LocationQuery, personalisationGetGeoSegmentApi } from '../api/geoSegment';
import { resetUserSelectedData } from '../state/chosenLocation';
import { getModalData, hidePersonalisationDrawer, resetUserStepData } from '../state/drawer';
import {
  type GeoSegmentRequest,
  type GeoSegmentResponse,
  getGeoSegmentApiResponseData,
  hidePersonalisationProcessing,
  isLocationServed,
  personalisationGetGeoSegmentErrorForUi,
  personalisationGetGeoSegmentSuccess,
  showPersonalisationProcessing,
} from '../state/geoSegment';
import {
  getPinDetailsReducerData,
  type PinDetailsRequest,
  pinDetails,
  pinDetailsFailure,
  pinDetailsInit,
  pinDetailsReset,
} from '../state/pinDetails';
import { manageGeoSegmentCookies } from '../state/storedLocation';
import { locationTexts } from '../state/texts';
import { getUserDefaultAddress } from './addresses';

const { START } = PERSONALISATION_GET_GEOSEGMENT_REQUEST;
const { FAILED } = locationTexts;
const DRAWER_CLOSING_MS = 500;

/**
 * Actions that refresh each page for a new location. The old delivery estimate of a product is no longer valid: the
 * product page loads a new one, the other pages remove it.
 */
const REFRESH_ACTIONS: Readonly<Record<string, (request: PinDetailsRequest) => readonly UnknownAction[]>> = {
  UberHome: () => [pinDetailsReset(), uberHomePageInit(), getUberHomePage({})],
  Cart: ({ pincode }) => [pinDetailsReset(), fetchPinCodeServiceabilityDetails({ pinCode: pincode })],
  Product: (request) => [pinDetailsInit(), pinDetails(request)],
};

/** A location that the shop delivers to, or the error message for the shopper. */
type LocationResult = { location: GeoSegmentResponse; addressId?: string } | { errorMessage: string };

const NOT_SERVED: LocationResult = { errorMessage: locationTexts.NON_SERVICEABLE_PINCODE_MESSAGE };

function* fetchLocation(query: LocationQuery, addressId?: string): SagaGenerator<LocationResult> {
  // The result for a pincode is the same for all shoppers, so that request doesn't need their token.
  const request = 'pincode' in query ? requestAnonymously : requestAsShopper;
  const location = yield* request(personalisationGetGeoSegmentApi, query);
  return isLocationServed(location) ? { location, addressId } : NOT_SERVED;
}

/** Finds the location at the device's position or the chosen pincode. Without either, uses the default address. */
function* findRequestedLocation(request: GeoSegmentRequest): SagaGenerator<LocationResult> {
  yield* ensureConfiguration({ concept: BUILD_CONCEPT });
  const { typeLatLong: usesDevicePosition, pincode, addressId } = request;
  if (usesDevicePosition) {
    const { location, error } = yield* call(getUserGeoLocationPersonalisation);
    return error ? { errorMessage: error.message } : yield* fetchLocation(location);
  }
  const hasChosen = pincode || addressId;
  const address = hasChosen ? { postalCode: pincode, id: addressId } : yield* getUserDefaultAddress();
  if (!address?.postalCode) return NOT_SERVED;
  return yield* fetchLocation({ pincode: address.postalCode }, address.id);
}

function* hideLoadingStates(): SagaGenerator<void> {
  yield* put(hidePersonalisationProcessing());
  yield* put(hideBasketProcessing());
}

/**
 * Refreshes `page`, where the shopper has chosen the location. If they have opened another page since, refreshes that
 * one, too.
 */
export function* refreshPagesForLocation({
  pincode = '',
  page = '',
  pid,
}: GeoSegmentRequest): SagaGenerator<void> {
  const pages = [page];
  const currentPage = NavigationService.getCurrentRouteName();
  // The home page refreshes itself when the shopper opens it.
  if (currentPage !== page && currentPage !== 'UberHome') pages.push(currentPage);
  // The shopper may have opened another product since.
  const { code: productCode = pid } = (yield* select(productPageResponse)).data;
  for (const name of pages) {
    const actions = REFRESH_ACTIONS[name]?.({ pincode, page: name, pid: productCode }) ?? [];
    for (const action of actions) yield* put(action);
  }
}

type Drawer = ReturnType<typeof getModalData>;

/** Closes the drawer in which the location was chosen, unless the shopper has closed and opened it again since. */
function* closeDrawer(drawer: Drawer): SagaGenerator<void> {
  const currentDrawer = yield* select(getModalData);
  const isOpenedAgain = currentDrawer.show && currentDrawer !== drawer;
  if (isOpenedAgain) return;
  if (currentDrawer.show) {
    yield* put(hidePersonalisationDrawer());
    // The drawer shows its current step until it has closed. Only then can the step be reset.
    yield* delay(DRAWER_CLOSING_MS);
  }
  yield* put(resetUserStepData());
}

/** Stores the new location, closes the drawer, and refreshes the pages that depend on the location. */
function* changeDeliveryLocation(
  location: GeoSegmentResponse,
  addressId: string | undefined,
  { page = '', pid }: GeoSegmentRequest,
  drawer: Drawer,
): SagaGenerator<void> {
  const { pincode = '', geosegment } = location;
  // Store the location first, so that pages which load in the meantime already use it.
  yield* call(manageGeoSegmentCookies, { ...location, addressId });
  // This key holds the pincode that the shopper last chose outside the checkout.
  if (page !== 'newCheckout') yield* call(setKey, COOKIE_NAME_FOR_HANDLING_PINCODE_ERRORS, pincode);
  const previousLocation = yield* select(getGeoSegmentApiResponseData);
  yield* put(personalisationGetGeoSegmentSuccess(location));
  // The home page may still be open below this page. Reload it if its content is for another part of the country.
  const hasSegmentChanged = geosegment !== previousLocation.geosegment;
  if (page !== 'UberHome' && hasSegmentChanged) yield* put(setHomePageReloadFlag(true));
  yield* closeDrawer(drawer);
  yield* hideLoadingStates();
  yield* refreshPagesForLocation({ pincode, page, pid });
}

/** State of the product page's pincode form when it was submitted. False if the location was chosen elsewhere. */
type SubmittedForm = ReturnType<typeof getPinDetailsReducerData> | false;

/** Updates the pincode form, unless the shopper has left its page or submitted the form again in the meantime. */
function* updatePincodeForm(submittedForm: SubmittedForm, action: UnknownAction): SagaGenerator<void> {
  const currentForm = yield* select(getPinDetailsReducerData);
  if (currentForm === submittedForm) yield* put(action);
}

/** Shows the error in the drawer and in the submitted pincode form. The delivery location stays the same. */
function* showLocationError(
  submittedForm: SubmittedForm,
  errorMessage: string,
  messageInForm = errorMessage,
): SagaGenerator<void> {
  yield* put(personalisationGetGeoSegmentErrorForUi({ errorMessage }));
  yield* updatePincodeForm(submittedForm, pinDetailsFailure({ message: messageInForm }));
  yield* hideLoadingStates();
}

/** Finds the chosen location, and makes it the delivery location. If this fails, shows an error. */
function* chooseLocation(request: GeoSegmentRequest, submittedForm: SubmittedForm): SagaGenerator<void> {
  const drawer = yield* select(getModalData);
  yield* put(showPersonalisationProcessing());
  try {
    const { result } = yield* race({
      result: call(findRequestedLocation, request),
      newerChoice: take(START),
    });
    if (!result) {
      // The shopper has chosen another location in the meantime.
      yield* updatePincodeForm(submittedForm, pinDetailsReset());
    } else if ('errorMessage' in result) {
      yield* showLocationError(submittedForm, result.errorMessage);
    } else {
      yield* changeDeliveryLocation(result.location, result.addressId, request, drawer);
    }
  } catch (error) {
    logForDeveloper(error);
    // The shop may deliver to the chosen address, so deselect it instead of marking it as not served.
    yield* put(resetUserSelectedData());
    const messageInForm = error instanceof ApiError ? FAILED : INTERNET_NOT_WORKING;
    yield* showLocationError(submittedForm, FAILED, messageInForm);
  }
}

export const watchPersonalisationGetGeoSegment = watch(
  START,
  'every',
  function* getGeoSegmentSaga({ payload }: StartAction<GeoSegmentRequest>) {
    const submittedForm = !!payload.fromPdp && (yield* select(getPinDetailsReducerData));
    yield* withCleanup(
      () => chooseLocation(payload, submittedForm),
      function* cleanUp(wasCancelled) {
        if (!wasCancelled) return;
        yield* updatePincodeForm(submittedForm, pinDetailsReset());
        yield* hideLoadingStates();
      },
    );
  },
);
