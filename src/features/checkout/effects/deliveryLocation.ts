/** Where the order goes: whether the shop delivers there, and what the cart costs by then. */
import { call, put, race, type SagaGenerator, select, take } from 'typed-redux-saga';
import { cartDetailsApi } from '@/features/basket/api/cart';
import { type CartAnswer, isCartThere } from '@/features/basket/state/cartAnswer';
import {
  resetUserSelectedData,
  setUserSelectedAddressData,
  setUserSelectedLocationType,
} from '@/features/location/state/chosenLocation';
import {
  personalisationGetGeoSegment,
  personalisationGetGeoSegmentInit,
} from '@/features/location/state/geoSegment';
import { manageGeoSegmentCookies } from '@/features/location/state/storedLocation';
import { AlertManager, CTA_COMPONENT } from '@/services/alerts/alertManager';
import { QUICK_CHECKOUT_ERRORS } from '@/services/alerts/errorCodes';
import { handleApiResponseValidationErrors } from '@/services/alerts/handleGenericError';
import { getServiceError, toApiFailure } from '@/services/http';
import { toList } from '@/services/records';
import type { Shopper } from '@/services/session/shopper';
import { getKey } from '@/services/storage';
import { withLoadingOverlay } from '@/services/withCleanup';
import { quickCheckoutPincodeServiceabilityApi } from '../api/addresses';
import { PINCODE_SERVICEABILITY } from '../state/actionTypes';
import {
  type PincodeQuery,
  type PincodeServiceabilityResponse,
  quickCheckoutPincodeServiceabilityFailure,
  quickCheckoutPincodeServiceabilitySuccess,
} from '../state/addresses';
import { getCartDataFromResponse, updateCartDataAction } from '../state/cart';
import { getShowDeliverySlotsStatusSelector } from '../state/deliverySlots';
import type { SavedAddress } from '../state/shipping';
import { INVALID_PINCODE } from '../state/texts';
import { AlreadyShownError, showErrorAndThrow, watchInCheckout, withErrorDialog } from './checkoutErrors';
import { requestWithTimeout } from './checkoutRequests';
import { loadDeliverySlots } from './deliverySlots';
import { needLogin } from './loginCheck';

const { VALIDATION, SYSTEM, NETWORK } = QUICK_CHECKOUT_ERRORS.SHIPPING.PINCODE_SERVICEABILITY_SAGA;

/** What the services know of a pincode. One that doesn't exist they refuse, or say so in a good answer. */
export function* fetchPincodeServiceability(
  pincode: string,
  codes: { invalid: string; failed: string },
): SagaGenerator<PincodeServiceabilityResponse> {
  let reason: string | undefined;
  try {
    const answer = yield* requestWithTimeout(quickCheckoutPincodeServiceabilityApi, { pincode });
    const [problem] = toList(answer.errors);
    if (!problem) return answer;
    reason = problem.message;
  } catch (error) {
    reason = getServiceError(toApiFailure(error)).message;
  }
  const isInvalid = reason === 'pincode.conversion.exception';
  const apiErrorMessage = isInvalid
    ? INVALID_PINCODE
    : 'Pincode serviceability check failed. Please try again.';
  yield* put(quickCheckoutPincodeServiceabilityFailure({ pincode, apiErrorMessage }));
  return showErrorAndThrow(isInvalid ? codes.invalid : codes.failed, {
    message: isInvalid ? INVALID_PINCODE : undefined,
    ctaComponent: CTA_COMPONENT.OK,
  });
}

/** The shopper's place moves with the address that they choose. */
export function* moveDeliveryLocationToAddress(address: SavedAddress): SagaGenerator<void> {
  const { id, postalCode = '' } = address;
  yield* put(resetUserSelectedData());
  yield* put(setUserSelectedLocationType('address'));
  yield* put(
    setUserSelectedAddressData({
      userSelectedAddress: address,
      userSelectedAddressId: id,
      userSelectedAddressPincode: postalCode,
    }),
  );
  yield* put(personalisationGetGeoSegmentInit());
  yield* put(personalisationGetGeoSegment({ pincode: postalCode, addressId: id, page: 'newCheckout' }));
}

const currentCartApi = ({ pincode }: { pincode: string }, shopper: Shopper) =>
  cartDetailsApi({ cartId: shopper.status._kvnub, pincode }, shopper);

/** The cart as it stands once it goes to `pincode`. */
export const fetchCartForPincode = (pincode: string) => requestWithTimeout(currentCartApi, { pincode });

export function* updateCartFromResponse(
  answer: CartAnswer,
  codes: { missing: string; unreadable: string },
  message: string,
): SagaGenerator<void> {
  yield* withErrorDialog(codes.unreadable, function* () {
    const cart = getCartDataFromResponse(answer);
    if (!cart.code) showErrorAndThrow(codes.missing, { message });
    yield* put(updateCartDataAction(cart));
  });
}

function* refreshCartForPincode(
  { pincode = '', city, geosegment }: PincodeServiceabilityResponse,
  addressId: string | undefined,
): SagaGenerator<void> {
  const answer = yield* withErrorDialog(NETWORK.CART_DETAILS_API_FAILED, function* () {
    if (pincode) yield* call(manageGeoSegmentCookies, { pincode, city, geosegment, addressId });
    return yield* fetchCartForPincode(pincode);
  });
  if (!isCartThere(answer)) {
    const words = { message: 'cart.entries.missing', isStatusCode: true };
    showErrorAndThrow(VALIDATION.CART_RESPONSE_STRUCTURE_INVALID, words);
  }
  if (handleApiResponseValidationErrors(answer, VALIDATION.CART_VALIDATION_FAILED))
    throw new AlreadyShownError('Cart');
  yield* updateCartFromResponse(
    answer,
    { missing: VALIDATION.CART_CODE_MISSING, unreadable: VALIDATION.CART_DATA_PROCESSING_ERROR },
    'Cart object has empty cart code in changePinCode/Address API response',
  );
}

function* checkServiceability({ pincode, address }: PincodeQuery): SagaGenerator<void> {
  yield* needLogin();
  if (!(yield* call(getKey, '_kvnub'))) {
    showErrorAndThrow(VALIDATION.CART_EMPTY, { message: 'Cart ID is missing or empty' });
  }
  const answer = yield* fetchPincodeServiceability(pincode, {
    invalid: VALIDATION.PINCODE_INVALID,
    failed: NETWORK.PINCODE_SERVICEABILITY_API_FAILED,
  });
  if (address) yield* moveDeliveryLocationToAddress(address);
  yield* put(quickCheckoutPincodeServiceabilitySuccess(answer));
  // A pincode that the shopper is still typing moves nothing yet.
  if (!address) return;
  yield* refreshCartForPincode(answer, address.id);
  if (yield* select(getShowDeliverySlotsStatusSelector)) yield* loadDeliverySlots();
  // Uncovers the page, so it comes last.
  AlertManager.showDeliveryInfoUpdateNotification();
}

export const watchCheckoutPinCodeServiceabilityRequest = watchInCheckout(
  PINCODE_SERVICEABILITY.START,
  SYSTEM.CONFIGURATION_ERROR,
  function* qickCheckoutPinCodeServiceabilitySaga(question: PincodeQuery) {
    // Whatever else the shopper could choose meanwhile hangs on the place, or on what the basket costs there.
    if (question.address) return yield* withLoadingOverlay(() => checkServiceability(question));
    // Nobody waits for the answer to a pincode that has been typed over.
    yield* race({ done: call(checkServiceability, question), cleared: take(PINCODE_SERVICEABILITY.CLEAR) });
  },
);
