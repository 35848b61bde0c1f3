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
import { ASK_DELIVERY_SLOTS_AGAIN, WATCH_GET_DELIVERY_SLOT_REQUEST } from '../state/actionTypes';
import {
  type DeliverySlotDate,
  type DeliverySlotsQuery,
  getDeliverySlotsDataFromResponse,
  updateDeliverySlotApiStatusDetails,
  updateDeliverySlotsFeatureStateFromApiResponse,
} from '../state/deliverySlots';
import { hideQuickCheckoutPageLoaderAction } from '../state/page';
import { getSelectedAddressDetailsState } from '../state/shipping';
import {
  COMMON_DELIVERY_SLOTS_API_ERROR_MESSAGE,
  ZELVO_SLOT_NOT_AVAILABLE_ERROR_MESSAGE,
} from '../state/texts';
import { watchInCheckout } from './checkoutErrors';
import { requestWithTimeout } from './checkoutRequests';

const isServerError = (error: unknown) => toApiFailure(error).status === 500;

/** The days on which furniture can come to the chosen address. A failure is told in their place, not by a dialog. */
export function* loadDeliverySlots(): SagaGenerator<void> {
  const { selectedShippingAddress: address } = yield* select(getSelectedAddressDetailsState);
  const place = { pincode: address?.postalCode, region: address?.region?.isocode };
  let found: Partial<ReturnType<typeof getDeliverySlotsDataFromResponse>>;
  try {
    found = getDeliverySlotsDataFromResponse(
      yield* requestWithTimeout(getDeliverySlotsApi, place, isServerError),
    );
  } catch (error) {
    logFailure('Delivery slots:', error);
    // Only a refusal says that nobody delivers there.
    const errorMessage = isTemporaryFailure(toApiFailure(error))
      ? SOMETHING_WENT_WRONG_TRY_LATER
      : COMMON_DELIVERY_SLOTS_API_ERROR_MESSAGE;
    found = { errorMessage };
  }
  yield* put(updateDeliverySlotsFeatureStateFromApiResponse({ showShimmer: false, ...found }));
}

export const watchRetryDeliverySlots = watchInCheckout(
  ASK_DELIVERY_SLOTS_AGAIN,
  QUICK_CHECKOUT_ERRORS.SHIPPING.SELECT_ADDRESS_SAGA.SYSTEM.DELIVERY_SLOTS_FEATURE_PROCESSING_ERROR,
  () => withLoadingOverlay(loadDeliverySlots),
);

/** The days, or why there are none. */
function* getDeliverySlots(
  question: DeliverySlotsQuery,
): SagaGenerator<{ errorMessage: string; deliverySlots?: DeliverySlotDate[] }> {
  try {
    const answer = yield* requestWithTimeout(getDeliverySlotsApi, question);
    // An answer with neither days nor a reason counts as no days.
    return getDeliverySlotsDataFromResponse({ ...answer, deliverySlots: answer.deliverySlots || [] });
  } catch (error) {
    logFailure('Delivery slots:', error);
    // It may be the token's request that was refused: a refusal carries its request's name, a lost line none.
    const { apiName = QUICK_CHECKOUT_DELIVERY_SLOTS_API_METHOD_NAME } = toApiFailure(error);
    const isOwn = apiName === QUICK_CHECKOUT_DELIVERY_SLOTS_API_METHOD_NAME;
    return { errorMessage: isOwn ? ZELVO_SLOT_NOT_AVAILABLE_ERROR_MESSAGE : SOMETHING_WENT_WRONG_TRY_LATER };
  }
}

export const watchGetDeliverySlotsRequest = watch(
  WATCH_GET_DELIVERY_SLOT_REQUEST,
  'latest',
  function* handleGetDeliverySlotsRequest({ payload }: StartAction<DeliverySlotsQuery>) {
    yield* put(
      updateDeliverySlotApiStatusDetails({
        deliverySlotApiProcessing: true,
        deliverySlotApiErrorMessage: '',
      }),
    );
    const { errorMessage, deliverySlots } = yield* getDeliverySlots(payload);
    yield* put(
      updateDeliverySlotApiStatusDetails({
        deliverySlotApiProcessing: false,
        deliverySlotApiErrorMessage: errorMessage,
        ...(!errorMessage && { deliverySlotsList: deliverySlots }),
      }),
    );
    yield* put(hideQuickCheckoutPageLoaderAction());
  },
);
