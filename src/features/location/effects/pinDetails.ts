/** Whether the shop delivers to a pincode, and when. A pincode that it delivers to is the basket's from then on. */
import { call, put, type SagaGenerator, select } from 'typed-redux-saga';
import { PIN_DETAILS } from '@/config/actionTypes';
import { COOKIE_NAME_FOR_PIN_CODE, INTERNET_NOT_WORKING } from '@/config/appConstants';
import {
  basketUpdateUserPinCodeFormState,
  fetchPinCodeServiceabilitySuccess,
} from '@/features/basket/state/forms';
import { getChosenCode } from '@/features/product/state/chosenProduct';
import { pricePromotionRequest } from '@/features/product/state/offers';
import { logForDeveloper } from '@/platform/log';
import { ApiError } from '@/services/http';
import { checkPinCodeServiceabilityTracker } from '@/services/reports';
import { requestAsShopper } from '@/services/session/shopper';
import { setKey } from '@/services/storage';
import { cancelOn, type StartAction, watch } from '@/services/workers';
import { pinCodeDetailsApi } from '../api/pinDetails';
import {
  getPinDetailsReducerData,
  type PinDetailsRequest,
  pinDetailsFailure,
  pinDetailsSuccess,
} from '../state/pinDetails';
import { locationTexts } from '../state/texts';

const ERROR_MESSAGES: Readonly<Record<number, string>> = {
  400: locationTexts.NON_SERVICEABLE_PINCODE_MESSAGE,
  404: 'Invalid pincode, please try a valid pincode',
};

const reportPincodeCheck = (eventAction: 'servicable' | 'nonservicable', eventLabel: string) =>
  void checkPinCodeServiceabilityTracker({ eventAction, eventLabel });

function* setBasketPincode(pinCode: string, deliveryEstimate: string): SagaGenerator<void> {
  yield* put(fetchPinCodeServiceabilitySuccess({ pinCode, deliveryEstimate }));
  yield* put(
    basketUpdateUserPinCodeFormState({ userEnteredPinCode: pinCode, apiInvoked: true, apiErrorMessage: '' }),
  );
  yield* call(setKey, COOKIE_NAME_FOR_PIN_CODE, pinCode);
  reportPincodeCheck('servicable', pinCode);
}

/** Only the latest check counts, and none once the shopper has chosen another place: it would lead back to the old one. */
export const watchPinDetails = watch(
  PIN_DETAILS.START,
  'latest',
  cancelOn(
    PIN_DETAILS.RESET,
    function* getPinDetails({ payload, isBackgroundRefresh }: StartAction<PinDetailsRequest>) {
      const { pincode, page } = payload;
      try {
        const answer = yield* requestAsShopper(pinCodeDetailsApi, payload);
        // By now the shopper may be asking about another place.
        if (isBackgroundRefresh && (yield* select(getPinDetailsReducerData)).data.pincode !== pincode) return;
        yield* put(pinDetailsSuccess(answer));
        if (!answer.deliveryEstimate || isBackgroundRefresh) return;
        yield* setBasketPincode(pincode, answer.deliveryEstimate);
        // By now the shopper may have chosen a size, or gone on to another product, whose page asks for its own price.
        const code = yield* select(getChosenCode);
        if (page === 'Product' && code) yield* put(pricePromotionRequest({ code }));
      } catch (error) {
        if (isBackgroundRefresh) throw error;
        logForDeveloper(error);
        const isRefused = error instanceof ApiError;
        const message = isRefused
          ? (ERROR_MESSAGES[error.record.status ?? 0] ?? locationTexts.FAILED)
          : INTERNET_NOT_WORKING;
        yield* put(pinDetailsFailure({ message }));
        if (isRefused) reportPincodeCheck('nonservicable', pincode);
      }
    },
  ),
);
