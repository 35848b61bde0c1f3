/** Switches the cart between delivery and collection. Where that fails, neither is open, and the shopper chooses again. */
import { call, put, type SagaGenerator, select } from 'typed-redux-saga';
import { INTERNET_NOT_WORKING, SOMETHING_WENT_WRONG_TRY_LATER } from '@/config/appConstants';
import { choosePincode } from '@/features/location/state/chosenLocation';
import { QUICK_CHECKOUT_ERRORS } from '@/services/alerts/errorCodes';
import { ApiError, toApiFailure } from '@/services/http';
import { CheckoutEventType, getShippingEventData } from '@/services/reports/checkoutEventData';
import { newCheckoutEventTracker } from '@/services/reports/shopping';
import { removeAddressIdFromCookies } from '@/services/session/cookies';
import { getKey } from '@/services/storage';
import { withLoadingOverlay } from '@/services/withCleanup';
import { quickCheckoutChangeDeliveryModeApi } from '../api/shipping';
import { CHANGE_DELIVERY_MODE } from '../state/actionTypes';
import { changeDeliveryModeFulfilled, changeDeliveryModeRejected } from '../state/addresses';
import { getCartAmountsFromResponse, updateCartDataAction } from '../state/cart';
import { updateQuickCheckoutHeaderNotification } from '../state/page';
import {
  changeShippingMethod,
  getClickAndCollectSelectedStoreData,
  getSelectedAddressDetailsState,
} from '../state/shipping';
import { watchInCheckout } from './checkoutErrors';
import { requestInQueue } from './checkoutRequests';
import { moveDeliveryLocationToAddress } from './deliveryLocation';
import { verifyUserLoggedInStatus } from './loginCheck';

const createModeError = (status: number, statusText: string, body: unknown) =>
  new ApiError({ status, ok: false, statusText, body });

function* moveDeliveryLocationToStore(): SagaGenerator<void> {
  const { selectedStoreAddress } = yield* select(getClickAndCollectSelectedStoreData);
  const pincode = selectedStoreAddress?.address?.postalCode;
  if (!pincode) return;
  yield* call(removeAddressIdFromCookies);
  for (const step of choosePincode({ pincode, page: 'newCheckout' })) yield* put(step);
}

function* moveDeliveryLocationToSelectedAddress(): SagaGenerator<void> {
  const { selectedShippingAddress: address } = yield* select(getSelectedAddressDetailsState);
  if (address?.postalCode) yield* moveDeliveryLocationToAddress(address);
}

function* changeCartDeliveryMode(isClickCollect: boolean): SagaGenerator<void> {
  if (!(yield* verifyUserLoggedInStatus()))
    throw createModeError(401, 'Authentication Error', 'Not signed in');
  if (!(yield* call(getKey, '_kvnub'))) throw createModeError(400, 'Cart Error', 'No cart');
  const answer = yield* requestInQueue(quickCheckoutChangeDeliveryModeApi, { isClickCollect });
  yield* put(changeDeliveryModeFulfilled(answer));
  // The rows stay as they are.
  const cart = getCartAmountsFromResponse(answer.cart ?? {});
  yield* isClickCollect ? moveDeliveryLocationToStore() : moveDeliveryLocationToSelectedAddress();
  if (!cart.code) {
    const message = 'Cart object has empty cart code in changeDeliveryMode API response';
    const notice = { notifyType: 'info', notifyMessage: SOMETHING_WENT_WRONG_TRY_LATER };
    yield* put(updateQuickCheckoutHeaderNotification(notice));
    throw createModeError(400, 'Cart Error', message);
  }
  const eventAction = isClickCollect ? 'Click & Collect' : 'Home Delivery';
  const eventType = CheckoutEventType.CHANGE_DELIVERY_MODE;
  void newCheckoutEventTracker(getShippingEventData({ eventType, data: { eventAction } }));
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
        yield* put(changeShippingMethod(''));
        yield* put(changeDeliveryModeRejected(toApiFailure(error, INTERNET_NOT_WORKING)));
      }
    }),
);
