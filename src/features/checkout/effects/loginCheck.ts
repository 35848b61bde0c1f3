/** Stops the checkout if the shopper is no longer signed in. */
import { call, put, type SagaGenerator } from 'typed-redux-saga';
import { logFailure } from '@/platform/log';
import type { CTA_COMPONENT } from '@/services/alerts/alertManager';
import { QUICK_CHECKOUT_ERRORS } from '@/services/alerts/errorCodes';
import { ERROR_TYPES, showErrorDialog } from '@/services/alerts/errorDialogs';
import { logout } from '@/services/session/logout';
import { readStoredValueOrThrow } from '@/services/storage';
import { hidePaymentsSectionAction } from '../state/page';
import { disableShippingSectionAction } from '../state/shipping';
import { CART_SESSION_EXPIRED } from '../state/texts';
import { AlreadyShownError } from './checkoutErrors';

const showSessionError = (ctaComponent: keyof typeof CTA_COMPONENT, message?: string) =>
  showErrorDialog({
    message,
    errorCode: QUICK_CHECKOUT_ERRORS.PAYMENT.VERIFY_USER_LOGIN_SAGA.AUTHENTICATION.SESSION_EXPIRED,
    errorType: ERROR_TYPES.AUTHENTICATION,
    ctaComponent,
  });

/**
 * Checks whether the shopper is signed in. If not, disables the page, signs them out completely, shows an error dialog
 * and returns false. The caller must then stop.
 */
export function* checkLoginOrSignOut(): SagaGenerator<boolean> {
  try {
    const token = yield* call(readStoredValueOrThrow, 'loggedIn_access_token');
    if (token) return true;
  } catch (error) {
    // If the phone's storage can't be read, the shopper may still be signed in, so don't sign them out.
    logFailure('Reading the session:', error);
    showSessionError('OK');
    return false;
  }
  showSessionError('GO_TO_HOME', CART_SESSION_EXPIRED);
  yield* put(disableShippingSectionAction());
  yield* put(hidePaymentsSectionAction());
  // 'tokenExpirySaga' makes the logout send no request to the backend, because the session has already ended there.
  yield* put(logout({ from: 'tokenExpirySaga' }));
  return false;
}

/** Throws an `AlreadyShownError` unless the shopper is signed in. */
export function* requireLogin(): SagaGenerator<void> {
  const isLoggedIn = yield* checkLoginOrSignOut();
  if (!isLoggedIn) throw new AlreadyShownError('No session');
}

/** Names under which the web shop uses this code. */
export { checkLoginOrSignOut as verifyUserLoggedInStatus };
