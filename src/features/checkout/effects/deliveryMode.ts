/** Switches the cart between home delivery and collection from a store. */
import { call, put, type SagaGenerator, select } from 'typed-redux-saga';
import { INTERNET_NOT_WORKING, SOMETHING_WENT_WRONG_TRY_LATER } from '@/config/appConstants';
import { createChoosePincodeActions } from '@/features/location/state/chosenLocation';
import { QUICK_CHECKOUT_ERRORS } from '@/services/alerts/errorCodes';
import { ApiError, toApiFailure } from '@/services/http';
import { CheckoutEventType, getShippingEventData } from '@/services/reports/checkoutEventData';
import { reportCheckoutEvent } from '@/services/reports/shoppingEvents';
import { removeStoredAddressId } from '@/services/session/cookies';
import { readStoredValue } from '@/services/storage';
import { withLoadingOverlay } from '@/services/withCleanup';
import { sendDeliveryMode } from '../api/shipping';
import { CHANGE_DELIVERY_MODE } from '../state/actionTypes';
import { changeDeliveryModeFulfilled, changeDeliveryModeRejected } from '../state/addresses';
import { getCartWithoutProducts, updateCartDataAction } from '../state/cart';
import { updateQuickCheckoutHeaderNotification } from '../state/page';
import {
  changeShippingMethod,
  getClickAndCollectSelectedStoreData,
  getSelectedAddressDetailsState,
} from '../state/shipping';
import { watchInCheckout } from './checkoutErrors';
import { requestInQueue } from './checkoutRequests';
import { moveDeliveryLocationToAddress } from './deliveryLocation';
import { checkLoginOrSignOut } from './loginCheck';

/** Creates an error that is stored like an error response of the backend, although no request has failed. */
const createDeliveryModeError = (status: number, statusText: string, body: unknown) =>
  new ApiError({ status, ok: false, statusText, body });

/** Makes the pincode of the selected store the shopper's delivery location, because prices and offers depend on it. */
function* moveDeliveryLocationToStore(): SagaGenerator<void> {
  const { selectedStoreAddress } = yield* select(getClickAndCollectSelectedStoreData);
  const pincode = selectedStoreAddress?.address?.postalCode;
  if (!pincode) return;
  yield* call(removeStoredAddressId);
  for (const action of createChoosePincodeActions({ pincode, page: 'newCheckout' })) yield* put(action);
}

function* moveDeliveryLocationToSelectedAddress(): SagaGenerator<void> {
  const { selectedShippingAddress: address } = yield* select(getSelectedAddressDetailsState);
  if (address?.postalCode) yield* moveDeliveryLocationToAddress(address);
}

function reportDeliveryMode(isClickCollect: boolean) {
  const eventType = CheckoutEventType.CHANGE_DELIVERY_MODE;
  const eventAction = isClickCollect ? 'Click & Collect' : 'Home Delivery';
  void reportCheckoutEvent(getShippingEventData({ eventType, data: { eventAction } }));
}

/**
 * Stores on the backend whether the order is collected from a store or delivered. Then updates the delivery location
 * and the amounts of the cart.
 */
function* changeCartDeliveryMode(isClickCollect: boolean): SagaGenerator<void> {
  const isLoggedIn = yield* checkLoginOrSignOut();
  if (!isLoggedIn) throw createDeliveryModeError(401, 'Authentication Error', 'Not signed in');
  const cartId = yield* call(readStoredValue, '_kvnub');
  if (!cartId) throw createDeliveryModeError(400, 'Cart Error', 'No cart');

  const response = yield* requestInQueue(sendDeliveryMode, { isClickCollect });
  yield* put(changeDeliveryModeFulfilled(response));
  const cart = getCartWithoutProducts(response.cart ?? {});
  // The backend has changed the delivery mode, even if the response contains no cart.
  if (isClickCollect) yield* moveDeliveryLocationToStore();
  else yield* moveDeliveryLocationToSelectedAddress();
  if (!cart.code) {
    const notice = { notifyType: 'info', notifyMessage: SOMETHING_WENT_WRONG_TRY_LATER };
    yield* put(updateQuickCheckoutHeaderNotification(notice));
    const message = 'Cart object has empty cart code in changeDeliveryMode API response';
    throw createDeliveryModeError(400, 'Cart Error', message);
  }
  reportDeliveryMode(isClickCollect);
  // This update leaves out the products, because the delivery mode doesn't change them.
  yield* put(updateCartDataAction(cart));
}

export const watchQuickCheckoutChangeDeliveryModeRequest = watchInCheckout(
  CHANGE_DELIVERY_MODE.START,
  QUICK_CHECKOUT_ERRORS.SHIPPING.SHIPPING_DETAILS_SAGA.SYSTEM.CONFIGURATION_ERROR,
  ({ isClickCollect = false }: { isClickCollect?: boolean }) =>
    withLoadingOverlay(function* qickCheckoutChangeDeliveryModeSaga() {
      try {
        yield* changeCartDeliveryMode(isClickCollect);
      } catch (error) {
        // Closes both shipping methods on the page, so that the shopper chooses again.
        yield* put(changeShippingMethod(''));
        yield* put(changeDeliveryModeRejected(toApiFailure(error, INTERNET_NOT_WORKING)));
      }
    }),
);
