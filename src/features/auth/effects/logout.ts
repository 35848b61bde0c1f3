/** Signs shoppers out on the backend, then removes their data from the phone. */
import { call, put, type SagaGenerator, spawn } from 'typed-redux-saga';
import { LOGOUT_API, SESSION } from '@/config/actionTypes';
import { moengage } from '@/platform/moengage';
import { clearCookiesWhenUnused } from '@/platform/webView/cookies';
import { AlertManager, TOAST_TYPE } from '@/services/alerts/alertManager';
import { ApiError, toApiFailure } from '@/services/http';
import { closeWebViews } from '@/services/navigation/navigation';
import { reportLoyaltyCardNumber } from '@/services/reports';
import { triggerUnbxdEvent } from '@/services/reports/searchTracker';
import { finishLogout, type LogoutRequest, logoutFailure, logoutSuccess } from '@/services/session/logout';
import { requestAsShopper } from '@/services/session/shopper';
import { removeAllExcept } from '@/services/storage';
import { type StartAction, watch, withErrorLog } from '@/services/workers';
import * as signIn from '../api/signIn';

const SIGN_OUT_FAILED = "We couldn't sign you out. Please try again.";

/** Storage keys that a sign-out keeps, because they belong to the phone and not to the shopper. */
const KEYS_KEPT_AFTER_SIGN_OUT = [
  'rnas',
  'device_uniqueId',
  'version_key',
  'alternate_icon',
  'unbxd.visitId',
  'recentSearches',
  'stl_tooltip',
];

/**
 * Removes the shopper's data. The storage is cleared first, because screens check it as soon as the shopper's details
 * disappear from the store.
 */
function* removeShopperData(): SagaGenerator<void> {
  yield* call(removeAllExcept, KEYS_KEPT_AFTER_SIGN_OUT);
  yield* put({ type: SESSION.ENDED });
  // Workers that were still running until now may have stored something since the first removal.
  yield* call(removeAllExcept, KEYS_KEPT_AFTER_SIGN_OUT);
  yield* call(clearCookiesWhenUnused);
  yield* call(closeWebViews);
  yield* put(finishLogout());
  yield* call(moengage.logout);
  // Analytics expects the text "undefined" after a sign-out.
  void reportLoyaltyCardNumber({ loyaltyCardNumber: 'undefined' });
  void triggerUnbxdEvent({ data: {}, action: 'visitor' });
}

/** Returns whether the backend has ended the session. If it hasn't, the shopper sees an error. */
function* tryToEndSession(request: LogoutRequest): SagaGenerator<boolean> {
  try {
    const response = yield* requestAsShopper(signIn.logout, request);
    if (!response.success) {
      throw new ApiError({ status: 200, ok: false, statusText: 'Logout failed', body: response });
    }
    yield* put(logoutSuccess(response));
    return true;
  } catch (error) {
    yield* put(finishLogout());
    yield* put(logoutFailure(toApiFailure(error)));
    // A toast is visible on every page. Without it, shoppers who have left the menu would believe that they are signed
    // out.
    AlertManager.showToast({ message: SIGN_OUT_FAILED, type: TOAST_TYPE.ERROR });
    return false;
  }
}

/**
 * Signs the shopper out. A double tap starts two workers. When the first one has ended the session, the second one is
 * cancelled, because its late response would sign out the next shopper.
 */
export const watchLogout = watch(
  LOGOUT_API.START,
  'every',
  function* handleLogout({ payload }: StartAction<LogoutRequest>) {
    const isAlreadyExpired = payload.from === 'tokenExpirySaga';
    if (!isAlreadyExpired) {
      const isEnded = yield* tryToEndSession(payload);
      if (!isEnded) return;
    }
    yield* spawn(withErrorLog('Sign-out', removeShopperData));
  },
);
