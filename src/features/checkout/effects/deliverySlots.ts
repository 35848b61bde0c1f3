/** Loads the days on which furniture can be delivered. */
import { put, type SagaGenerator, select } from 'typed-redux-saga';
import {
  QUICK_CHECKOUT_DELIVERY_SLOTS_API_METHOD_NAME,
  SOMETHING_WENT_WRONG_TRY_LATER,
} from '@/config/appConstants';
import { logFailure } from '@/platform/log';
import { QUICK_CHECKOUT_ERRORS } from '@/services/alerts/errorCodes';
import { isTemporaryFailure, toApiFailure } from '@/services/http';
import { withLoadingOverlay } from '@/services/withCleanup';
import { type StartAction, watch } from '@/services/workers';
import { getDeliverySlotsApi } from '../api/shipping';
import { RETRY_DELIVERY_SLOTS, WATCH_GET_DELIVERY_SLOT_REQUEST } from '../state/actionTypes';
import {
  type DeliverySlotDate,
  type DeliverySlotsQuery,
  getDeliverySlotsDataFromResponse,
  updateDeliverySlots,
  updateDeliverySlotsStatus,
} from '../state/deliverySlots';
import { hideQuickCheckoutPageLoaderAction } from '../state/page';
import { getSelectedAddressDetailsState } from '../state/shipping';
import { NO_DELIVERY_MESSAGE, NO_FREE_DAYS_MESSAGE } from '../state/texts';
import { watchInCheckout } from './checkoutErrors';
import { requestWithTimeout } from './checkoutRequests';

interface DeliverySlotsResult {
  /** Message to show instead of the days. Empty if there is no error. */
  errorMessage: string;
  deliverySlots?: DeliverySlotDate[];
}

const isServerError = (error: unknown) => toApiFailure(error).status === 500;

/** Fetches the delivery days for an address. Sends the request a second time after a server error. */
function* fetchDeliverySlotsWithRetry(query: DeliverySlotsQuery): SagaGenerator<DeliverySlotsResult> {
  try {
    const response = yield* requestWithTimeout(getDeliverySlotsApi, query, isServerError);
    return getDeliverySlotsDataFromResponse(response);
  } catch (error) {
    logFailure('Delivery slots:', error);
    // A temporary failure gets the message that is shown with a "Try again" button. Any other error response means that
    // the shop doesn't deliver furniture to this address.
    const errorMessage = isTemporaryFailure(toApiFailure(error))
      ? SOMETHING_WENT_WRONG_TRY_LATER
      : NO_DELIVERY_MESSAGE;
    return { errorMessage };
  }
}

/** Loads the delivery days for the selected address. If this fails, an error message is shown instead of the days. */
export function* loadDeliverySlots(): SagaGenerator<void> {
  const { selectedShippingAddress: address } = yield* select(getSelectedAddressDetailsState);
  const result = yield* fetchDeliverySlotsWithRetry({
    pincode: address?.postalCode,
    region: address?.region?.isocode,
  });
  yield* put(updateDeliverySlots({ showShimmer: false, ...result }));
}

export const watchRetryDeliverySlots = watchInCheckout(
  RETRY_DELIVERY_SLOTS,
  QUICK_CHECKOUT_ERRORS.SHIPPING.SELECT_ADDRESS_SAGA.SYSTEM.DELIVERY_SLOTS_FEATURE_PROCESSING_ERROR,
  () => withLoadingOverlay(loadDeliverySlots),
);

/**
 * Returns the text that the web shop shows if the delivery days can't be loaded. Only a failed request for an
 * access token counts as temporary here. After any other error, the web shop asks the shopper to choose another day.
 */
function getDeliverySlotsErrorMessage(error: unknown) {
  // The access token may have to be renewed first, and that request can fail instead. Its error response then has
  // another `apiName`. A network error has none.
  const { apiName } = toApiFailure(error);
  const isNetworkError = apiName === undefined;
  const isDeliverySlotsError = apiName === QUICK_CHECKOUT_DELIVERY_SLOTS_API_METHOD_NAME;
  return isNetworkError || isDeliverySlotsError ? NO_FREE_DAYS_MESSAGE : SOMETHING_WENT_WRONG_TRY_LATER;
}

/** Fetches the delivery days for `requestDeliverySlots`, which the web shop uses. Doesn't repeat a failed request. */
function* getDeliverySlots(query: DeliverySlotsQuery): SagaGenerator<DeliverySlotsResult> {
  try {
    const response = yield* requestWithTimeout(getDeliverySlotsApi, query);
    // A response with neither days nor an error message counts as an empty list of days.
    return getDeliverySlotsDataFromResponse({ ...response, deliverySlots: response.deliverySlots || [] });
  } catch (error) {
    logFailure('Delivery slots:', error);
    return { errorMessage: getDeliverySlotsErrorMessage(error) };
  }
}

export const watchGetDeliverySlotsRequest = watch(
  WATCH_GET_DELIVERY_SLOT_REQUEST,
  'latest',
  function* handleGetDeliverySlotsRequest({ payload }: StartAction<DeliverySlotsQuery>) {
    yield* put(
      updateDeliverySlotsStatus({
        deliverySlotApiProcessing: true,
        deliverySlotApiErrorMessage: '',
      }),
    );
    const { errorMessage, deliverySlots } = yield* getDeliverySlots(payload);
    yield* put(
      updateDeliverySlotsStatus({
        deliverySlotApiProcessing: false,
        deliverySlotApiErrorMessage: errorMessage,
        ...(!errorMessage && { deliverySlotsList: deliverySlots }),
      }),
    );
    yield* put(hideQuickCheckoutPageLoaderAction());
  },
);
