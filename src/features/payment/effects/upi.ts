/** Paying by UPI: the apps on this phone, and the check of an ID that is typed instead. */
import { call, put } from 'typed-redux-saga';
import { FETCH_UPI_INTENT_APPS_REQUEST, VALIDATE_VPA_REQUEST } from '@/config/actionTypes';
import { verifyUserLoggedInStatus } from '@/features/checkout/effects/loginCheck';
import { requestWorker, type StartAction, watch, watchForAnyone } from '@/services/workers';
import { getUPIIntentApps } from '../api/payUUpi';
import { validateVpaApi } from '../api/upi';
import { fetchUpiIntentAppsRequestFailure, fetchUpiIntentAppsRequestSuccess } from '../state/upi';

const validate = requestWorker(VALIDATE_VPA_REQUEST, validateVpaApi);

export const watchValidateVpaRequest = watch(
  VALIDATE_VPA_REQUEST.START,
  'latest',
  function* handleValidateVpaRequest(action: StartAction<{ selectedUpiCode: string }>) {
    if (yield* verifyUserLoggedInStatus()) yield* validate(action);
  },
);

export const watchFetchUpiIntentAppsRequest = watchForAnyone(
  FETCH_UPI_INTENT_APPS_REQUEST.START,
  'every',
  function* handleFetchUpiIntentAppsRequest() {
    try {
      yield* put(fetchUpiIntentAppsRequestSuccess(yield* call(getUPIIntentApps)));
    } catch {
      yield* put(fetchUpiIntentAppsRequestFailure('Failed to fetch UPI intent apps'));
    }
  },
);
