/**
 * Moves the delivery to the place that the shopper has chosen, and refreshes the page on which they chose it, and the one
 * that is in front by then.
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
  isServed,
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

/** What is asked again for the new place. Elsewhere a product's estimate for the old one goes: its page will ask. */
const REFRESH_ACTIONS: Readonly<Record<string, (place: PinDetailsRequest) => readonly UnknownAction[]>> = {
  UberHome: () => [pinDetailsReset(), uberHomePageInit(), getUberHomePage({})],
  Cart: ({ pincode }) => [pinDetailsReset(), fetchPinCodeServiceabilityDetails({ pinCode: pincode })],
  Product: (place) => [pinDetailsInit(), pinDetails(place)],
};

/** A place that the shop delivers to, or what the shopper is told instead. */
type LocationResult = { location: GeoSegmentResponse; addressId?: string } | { refusal: string };

const NOT_SERVED: LocationResult = { refusal: locationTexts.NON_SERVICEABLE_PINCODE_MESSAGE };

function* lookUpLocation(place: LocationQuery, addressId?: string): SagaGenerator<LocationResult> {
  // A pincode's area is the same for everybody.
  const ask = 'pincode' in place ? requestAnonymously : requestAsShopper;
  const location = yield* ask(personalisationGetGeoSegmentApi, place);
  return isServed(location) ? { location, addressId } : NOT_SERVED;
}

function* findLocation({ typeLatLong, pincode, addressId }: GeoSegmentRequest): SagaGenerator<LocationResult> {
  yield* ensureConfiguration({ concept: BUILD_CONCEPT });
  if (typeLatLong) {
    const { location, error } = yield* call(getUserGeoLocationPersonalisation);
    return error ? { refusal: error.message } : yield* lookUpLocation(location);
  }
  const isChosen = pincode || addressId;
  const address = isChosen ? { postalCode: pincode, id: addressId } : yield* getUserDefaultAddress();
  return address?.postalCode ? yield* lookUpLocation({ pincode: address.postalCode }, address.id) : NOT_SERVED;
}

function* hideLoadingStates(): SagaGenerator<void> {
  yield* put(hidePersonalisationProcessing());
  yield* put(hideBasketProcessing());
}

/** By now the shopper may be on another page, or another product's. The home page looks after itself. */
export function* refreshPagesForLocation({ pincode = '', page = '', pid }: GeoSegmentRequest): SagaGenerator<void> {
  const inFront = NavigationService.getCurrentRouteName();
  const isElsewhere = !['UberHome', page].includes(inFront);
  const { code = pid } = (yield* select(productPageResponse)).data;
  for (const one of isElsewhere ? [page, inFront] : [page]) {
    for (const action of REFRESH_ACTIONS[one]?.({ pincode, page: one, pid: code }) ?? []) yield* put(action);
  }
}

function* changeLocation(
  location: GeoSegmentResponse,
  addressId: string | undefined,
  { page = '', pid }: GeoSegmentRequest,
  drawer: ReturnType<typeof getModalData>,
): SagaGenerator<void> {
  const { pincode = '', geosegment } = location;
  // Before all else: whoever asks for a page meanwhile finds the place there.
  yield* call(manageGeoSegmentCookies, { ...location, addressId });
  if (page !== 'newCheckout') yield* call(setKey, COOKIE_NAME_FOR_HANDLING_PINCODE_ERRORS, pincode);
  const last = yield* select(getGeoSegmentApiResponseData);
  yield* put(personalisationGetGeoSegmentSuccess(location));
  // The home page may lie below this one, with what was meant for another part of the country.
  if (page !== 'UberHome' && geosegment !== last.geosegment) yield* put(setHomePageReloadFlag(true));
  const shown = yield* select(getModalData);
  if (shown.show && shown === drawer) {
    yield* put(hidePersonalisationDrawer());
    // The drawer shows its step until it has gone.
    yield* delay(500);
  }
  // One that was opened since is about another choice.
  if (!shown.show || shown === drawer) yield* put(resetUserStepData());
  yield* hideLoadingStates();
  yield* refreshPagesForLocation({ pincode, page, pid });
}

/** The product page's form waits for its own choice alone, and no longer once its page has been left or opened anew. */
function* updateWaitingForm(before: unknown, answer: UnknownAction): SagaGenerator<void> {
  if (before === (yield* select(getPinDetailsReducerData))) yield* put(answer);
}

/** The place in force stays as it was. */
function* showLocationError(before: unknown, errorMessage: string, messageInForm = errorMessage): SagaGenerator<void> {
  yield* put(personalisationGetGeoSegmentErrorForUi({ errorMessage }));
  yield* updateWaitingForm(before, pinDetailsFailure({ message: messageInForm }));
  yield* hideLoadingStates();
}

export const watchPersonalisationGetGeoSegment = watch(
  START,
  'every',
  function* choosePlace({ payload }: StartAction<GeoSegmentRequest>) {
    const before = payload.fromPdp && (yield* select(getPinDetailsReducerData));
    yield* withCleanup(
      function* getGeoSegmentSaga() {
        const drawer = yield* select(getModalData);
        yield* put(showPersonalisationProcessing());
        try {
          const { found } = yield* race({ found: call(findLocation, payload), newerChoice: take(START) });
          if (!found) yield* updateWaitingForm(before, pinDetailsReset());
          else if ('refusal' in found) yield* showLocationError(before, found.refusal);
          else yield* changeLocation(found.location, found.addressId, payload, drawer);
        } catch (error) {
          logForDeveloper(error);
          // Nothing is known against an address that could not be asked about.
          yield* put(resetUserSelectedData());
          yield* showLocationError(before, FAILED, error instanceof ApiError ? FAILED : INTERNET_NOT_WORKING);
        }
      },
      function* end(wasEnded) {
        if (!wasEnded) return;
        yield* updateWaitingForm(before, pinDetailsReset());
        yield* hideLoadingStates();
      },
    );
  },
);
