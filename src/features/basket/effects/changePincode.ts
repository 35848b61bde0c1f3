/** Checks a pincode that the shopper enters on the basket page, and updates the basket for this pincode. */
import { call, put, type SagaGenerator } from 'typed-redux-saga';
import { COOKIE_NAME_FOR_CITY, COOKIE_NAME_FOR_PIN_CODE, INTERNET_NOT_WORKING } from '@/config/appConstants';
import { fetchPincodeDetails } from '@/features/location/api/pinDetails';
import { clearLocationError } from '@/features/location/state/deliveryLocation';
import { locationTexts } from '@/features/location/state/texts';
import { toApiFailure } from '@/services/http';
import { reportPincodeEvent } from '@/services/reports';
import { getCurrentShopper, requestAsShopper } from '@/services/session/shopper';
import { storeValue } from '@/services/storage';
import { withLoadingState } from '@/services/withCleanup';
import { type StartAction, watch } from '@/services/workers';
import { FETCH_PINCODE_SERVICEABILITY_DATA } from '../state/actionTypes';
import { basketUpdateUserPinCodeFormState, fetchPinCodeServiceabilitySuccess } from '../state/forms';
import { PINCODE_NOT_FOUND_MESSAGE } from '../state/messages';
import { hideBasketProcessing, showBasketProcessing } from '../state/page';
import { loadBasketFavourites } from '../state/requests';
import { refreshCartAfterChange, withCartLock } from './cartChanges';
import { refreshCart } from './refreshCart';

/** Messages for the shopper by the HTTP status of the failed request. Network errors have the status 0. */
const ERROR_MESSAGES: { readonly [status: number]: string } = {
  0: INTERNET_NOT_WORKING,
  400: PINCODE_NOT_FOUND_MESSAGE,
  404: 'Invalid pincode, please try a valid pincode',
};

interface PincodeQuery {
  pinCode: string;
}

const reportPincodeCheck = (result: 'servicable' | 'nonservicable', pincode: string) =>
  void reportPincodeEvent({ eventAction: result, eventLabel: pincode });

const updatePincodeForm = (userEnteredPinCode: string, apiErrorMessage: string) =>
  basketUpdateUserPinCodeFormState({ userEnteredPinCode, apiInvoked: true, apiErrorMessage });

/** Checks whether the shop delivers to the pincode. If it does, stores the pincode and refreshes the basket. */
function* changePincode({ pinCode }: PincodeQuery): SagaGenerator<void> {
  // Show the overlay again. If another change had the cart lock until now, it has just hidden the overlay.
  yield* put(showBasketProcessing());
  const { deliveryEstimate, city } = yield* requestAsShopper(fetchPincodeDetails, {
    pincode: pinCode,
    page: 'Cart',
  });
  if (!deliveryEstimate) {
    yield* put(updatePincodeForm(pinCode, PINCODE_NOT_FOUND_MESSAGE));
    // The check contained the id of the cart, so the backend may have changed the delivery charges.
    yield* refreshCart();
    return;
  }
  // Store the pincode before the cart is loaded, because the cart request contains it.
  yield* call(storeValue, COOKIE_NAME_FOR_PIN_CODE, pinCode);
  if (city) yield* call(storeValue, COOKIE_NAME_FOR_CITY, city);
  yield* put(fetchPinCodeServiceabilitySuccess({ pinCode, deliveryEstimate }));
  yield* refreshCart();
  yield* put(updatePincodeForm(pinCode, ''));
  const isSignedIn = (yield* getCurrentShopper()).user === 'current';
  if (isSignedIn) yield* put(loadBasketFavourites());
  reportPincodeCheck('servicable', pinCode);
}

export const watchPinCodeServiceabilityRequest = watch(
  FETCH_PINCODE_SERVICEABILITY_DATA,
  'latest',
  ({ payload }: StartAction<PincodeQuery>) =>
    withLoadingState(showBasketProcessing, hideBasketProcessing, function* fetchPinCodeServiceabilitySaga() {
      const { pinCode } = payload;
      try {
        yield* withCartLock(() => changePincode(payload));
      } catch (error) {
        const { status = 0 } = toApiFailure(error);
        yield* put(updatePincodeForm(pinCode, ERROR_MESSAGES[status] ?? locationTexts.FAILED));
        const isNetworkError = !status;
        if (!isNetworkError) reportPincodeCheck('nonservicable', pinCode);
        // The location drawer may still contain the error of an earlier choice.
        yield* put(clearLocationError());
        // The items still show the delivery dates for the previous pincode, and the check may have changed the
        // delivery charges.
        yield* refreshCartAfterChange();
      }
    }),
);
