/** Checks whether the shop delivers to a pincode, and updates the delivery location and the cart for it. */
import { call, put, race, type SagaGenerator, select, take } from 'typed-redux-saga';
import { cartDetailsApi } from '@/features/basket/api/cart';
import { type CartResponse, hasCartData } from '@/features/basket/state/cartResponse';
import {
  resetChosenLocation,
  setChosenAddress,
  setChosenLocationType,
} from '@/features/location/state/chosenLocation';
import { changeLocation, changeLocationInit } from '@/features/location/state/deliveryLocation';
import { storeLocation } from '@/features/location/state/storedLocation';
import { AlertManager, CTA_COMPONENT } from '@/services/alerts/alertManager';
import { QUICK_CHECKOUT_ERRORS } from '@/services/alerts/errorCodes';
import { showCartProblem } from '@/services/alerts/errorDialogs';
import { getBackendError, toApiFailure } from '@/services/http';
import { toList } from '@/services/records';
import type { Shopper } from '@/services/session/shopper';
import { readStoredValue } from '@/services/storage';
import { withLoadingOverlay } from '@/services/withCleanup';
import { pincodeServiceabilityApi } from '../api/addresses';
import { PINCODE_SERVICEABILITY } from '../state/actionTypes';
import {
  type PincodeQuery,
  type PincodeServiceabilityResponse,
  pincodeServiceabilityFailure,
  pincodeServiceabilitySuccess,
} from '../state/addresses';
import { getCartDataFromResponse, updateCartDataAction } from '../state/cart';
import { isFurnitureInCart } from '../state/deliverySlots';
import type { SavedAddress } from '../state/shipping';
import { INVALID_PINCODE_MESSAGE } from '../state/texts';
import { AlreadyShownError, showErrorAndThrow, watchInCheckout, withErrorDialog } from './checkoutErrors';
import { requestWithTimeout } from './checkoutRequests';
import { loadDeliverySlots } from './deliverySlots';
import { requireLogin } from './loginCheck';

const { VALIDATION, SYSTEM, NETWORK } = QUICK_CHECKOUT_ERRORS.SHIPPING.PINCODE_SERVICEABILITY_SAGA;

/** The backend's error message for a pincode that doesn't exist or isn't served. The shopper sees another text. */
const BACKEND_TEXT_FOR_INVALID_PINCODE = 'pincode.conversion.exception';

/** Codes for the error dialog of a pincode check. */
interface PincodeErrorCodes {
  /** For a pincode that doesn't exist or isn't served. */
  invalid: string;
  /** For a request that has failed. The pincode may still be valid. */
  failed: string;
}

/** Stores and shows why a pincode can't be used, then throws. */
function* showPincodeErrorAndThrow(
  pincode: string,
  backendMessage: string | undefined,
  errorCodes: PincodeErrorCodes,
): SagaGenerator<never> {
  if (backendMessage === BACKEND_TEXT_FOR_INVALID_PINCODE) {
    yield* put(pincodeServiceabilityFailure({ pincode, apiErrorMessage: INVALID_PINCODE_MESSAGE }));
    return showErrorAndThrow(errorCodes.invalid, {
      message: INVALID_PINCODE_MESSAGE,
      ctaComponent: CTA_COMPONENT.OK,
    });
  }
  const apiErrorMessage = 'Pincode serviceability check failed. Please try again.';
  yield* put(pincodeServiceabilityFailure({ pincode, apiErrorMessage }));
  return showErrorAndThrow(errorCodes.failed, { ctaComponent: CTA_COMPONENT.OK });
}

/**
 * Fetches the city, state and delivery time of a pincode. If the shop doesn't deliver there or the request fails, shows
 * an error dialog and throws.
 */
export function* fetchPincodeServiceability(
  pincode: string,
  errorCodes: PincodeErrorCodes,
): SagaGenerator<PincodeServiceabilityResponse> {
  let backendMessage: string | undefined;
  try {
    const response = yield* requestWithTimeout(pincodeServiceabilityApi, { pincode });
    // Even a successful response can contain an error.
    const [error] = toList(response.errors);
    if (!error) return response;
    backendMessage = error.message;
  } catch (error) {
    backendMessage = getBackendError(toApiFailure(error)).message;
  }
  return yield* showPincodeErrorAndThrow(pincode, backendMessage, errorCodes);
}

/** Looks up the city of the new delivery location, and refreshes the pages whose content depends on it. */
export function* updateDeliveryLocation(pincode: string, addressId: string): SagaGenerator<void> {
  yield* put(changeLocationInit());
  yield* put(changeLocation({ pincode, addressId, page: 'newCheckout' }));
}

/** Makes an address the shopper's delivery location in the whole app. */
export function* moveDeliveryLocationToAddress(address: SavedAddress): SagaGenerator<void> {
  const { id, postalCode = '' } = address;
  yield* put(resetChosenLocation());
  yield* put(setChosenLocationType('address'));
  yield* put(
    setChosenAddress({
      userSelectedAddress: address,
      userSelectedAddressId: id,
      userSelectedAddressPincode: postalCode,
    }),
  );
  yield* updateDeliveryLocation(postalCode, id);
}

const cartForPincodeApi = ({ pincode }: { pincode: string }, shopper: Shopper) =>
  cartDetailsApi({ cartId: shopper.status._kvnub, pincode }, shopper);

/** Fetches the shopper's cart with the prices for delivery to a pincode. */
export const fetchCartForPincode = (pincode: string) => requestWithTimeout(cartForPincodeApi, { pincode });

/** Stores the cart of a response. If the cart has no id or can't be read, shows an error dialog and throws. */
export function* updateCartFromResponse(
  response: CartResponse,
  errorCodes: { idMissing: string; unreadable: string },
  idMissingMessage: string,
): SagaGenerator<void> {
  yield* withErrorDialog(errorCodes.unreadable, function* () {
    const cart = getCartDataFromResponse(response);
    if (!cart.code) showErrorAndThrow(errorCodes.idMissing, { message: idMissingMessage });
    yield* put(updateCartDataAction(cart));
  });
}

/** Stores the new delivery location on the phone, then loads the cart with the prices for it. */
function* refreshCartForPincode(
  { pincode = '', city, geosegment }: PincodeServiceabilityResponse,
  addressId: string | undefined,
): SagaGenerator<void> {
  const response = yield* withErrorDialog(NETWORK.CART_DETAILS_API_FAILED, function* () {
    if (pincode) yield* call(storeLocation, { pincode, city, geosegment, addressId });
    return yield* fetchCartForPincode(pincode);
  });
  if (!hasCartData(response)) {
    const options = { message: 'cart.entries.missing', isStatusCode: true };
    showErrorAndThrow(VALIDATION.CART_RESPONSE_STRUCTURE_INVALID, options);
  }
  const isBlocked = showCartProblem(response, VALIDATION.CART_VALIDATION_FAILED);
  if (isBlocked) throw new AlreadyShownError('Cart');
  yield* updateCartFromResponse(
    response,
    { idMissing: VALIDATION.CART_CODE_MISSING, unreadable: VALIDATION.CART_DATA_PROCESSING_ERROR },
    'Cart object has empty cart code in changePinCode/Address API response',
  );
}

/**
 * Like `fetchPincodeServiceability`, but also shows an error dialog and throws if the shopper isn't signed in or has no
 * cart.
 */
function* fetchServiceabilityForCart(pincode: string): SagaGenerator<PincodeServiceabilityResponse> {
  yield* requireLogin();
  const cartId = yield* call(readStoredValue, '_kvnub');
  if (!cartId) showErrorAndThrow(VALIDATION.CART_EMPTY, { message: 'Cart ID is missing or empty' });
  return yield* fetchPincodeServiceability(pincode, {
    invalid: VALIDATION.PINCODE_INVALID,
    failed: NETWORK.PINCODE_SERVICEABILITY_API_FAILED,
  });
}

/** Checks the pincode of a new address that the shopper is typing. The delivery location stays the same for now. */
function* checkTypedPincode(pincode: string): SagaGenerator<void> {
  const serviceability = yield* fetchServiceabilityForCart(pincode);
  yield* put(pincodeServiceabilitySuccess(serviceability));
}

/** Makes the selected address the delivery location, and updates the cart and the delivery days for it. */
function* changeDeliveryAddress(address: SavedAddress, pincode: string): SagaGenerator<void> {
  const serviceability = yield* fetchServiceabilityForCart(pincode);
  yield* moveDeliveryLocationToAddress(address);
  yield* put(pincodeServiceabilitySuccess(serviceability));
  yield* refreshCartForPincode(serviceability, address.id);
  const hasFurniture = yield* select(isFurnitureInCart);
  if (hasFurniture) yield* loadDeliverySlots();
  // This message must come last, because it hides the loading overlay.
  AlertManager.showDeliveryInfoUpdateNotification();
}

export const watchCheckPincodeServiceability = watchInCheckout(
  PINCODE_SERVICEABILITY.START,
  SYSTEM.CONFIGURATION_ERROR,
  function* qickCheckoutPinCodeServiceabilitySaga({ pincode, address }: PincodeQuery) {
    if (address) {
      // Prices, offers and delivery days depend on the selected address. Block the page until they are all updated.
      yield* withLoadingOverlay(() => changeDeliveryAddress(address, pincode));
      return;
    }
    // If the shopper changes the pincode, the check of the previous one is cancelled.
    yield* race({ isDone: call(checkTypedPincode, pincode), isCleared: take(PINCODE_SERVICEABILITY.CLEAR) });
  },
);

/** Names under which the web shop uses this code. */
export { watchCheckPincodeServiceability as watchCheckoutPinCodeServiceabilityRequest };
