/** Lists the UPI apps on this phone, and checks a UPI ID that the shopper has entered instead. */
import { call, put } from 'typed-redux-saga';
import { FETCH_UPI_INTENT_APPS_REQUEST, VALIDATE_VPA_REQUEST } from '@/config/actionTypes';
import { requestWithTimeout } from '@/features/checkout/effects/checkoutRequests';
import { requireLogin } from '@/features/checkout/effects/loginCheck';
import { logForDeveloper } from '@/platform/log';
import { toApiFailure } from '@/services/http';
import { type StartAction, watch, watchAcrossSessions } from '@/services/workers';
import { getUPIIntentApps } from '../api/payUUpi';
import { validateVpaApi } from '../api/upi';
import {
  fetchUpiIntentAppsRequestFailure,
  fetchUpiIntentAppsRequestSuccess,
  validateVpaRequestFailure,
  validateVpaRequestSuccess,
} from '../state/upi';

/**
 * Every outcome ends in a success or failure action, so the slice doesn't stay in its fetching
 * state after an error. The success action receives the response as it is.
 */
export const watchValidateVpaRequest = watch(
  VALIDATE_VPA_REQUEST.START,
  'latest',
  function* handleValidateVpaRequest({ payload }: StartAction<{ selectedUpiCode: string }>) {
    try {
      // The login check is inside the `try`, so if it throws, no request is sent and the error is
      // stored like a failed request.
      yield* requireLogin();
      yield* put(validateVpaRequestSuccess(yield* requestWithTimeout(validateVpaApi, payload)));
    } catch (error) {
      // Errors of any kind are converted to one shape. The tests read its `status`, which is 0
      // after a timeout.
      yield* put(validateVpaRequestFailure(toApiFailure(error)));
    }
  },
);

/**
 * Needs no login check, because the list comes from the phone and not from the shopper's account.
 */
export const watchFetchUpiIntentAppsRequest = watchAcrossSessions(
  FETCH_UPI_INTENT_APPS_REQUEST.START,
  'every',
  function* handleFetchUpiIntentAppsRequest() {
    try {
      yield* put(fetchUpiIntentAppsRequestSuccess(yield* call(getUPIIntentApps)));
    } catch (error) {
      // The failure action only carries a fixed text, so the cause would be lost without this log
      // entry.
      logForDeveloper(error);
      yield* put(fetchUpiIntentAppsRequestFailure('Failed to fetch UPI intent apps'));
    }
  },
);
