/** Nobody goes on in a checkout whose session is gone. */
import { call, put, type SagaGenerator } from 'typed-redux-saga';
import { logFailure } from '@/platform/log';
import type { CTA_COMPONENT } from '@/services/alerts/alertManager';
import { QUICK_CHECKOUT_ERRORS } from '@/services/alerts/errorCodes';
import { ERROR_TYPES, handleGenericError } from '@/services/alerts/handleGenericError';
import { logout } from '@/services/session/logout';
import { readKey } from '@/services/storage';
import { hidePaymentsSectionAction } from '../state/page';
import { disableShippingSectionAction } from '../state/shipping';
import { CART_SESSION_EXPIRED } from '../state/texts';
import { AlreadyShownError } from './checkoutErrors';

const showSessionError = (ctaComponent: keyof typeof CTA_COMPONENT, message?: string) =>
  handleGenericError({
    message,
    errorCode: QUICK_CHECKOUT_ERRORS.PAYMENT.VERIFY_USER_LOGIN_SAGA.AUTHENTICATION.SESSION_EXPIRED,
    errorType: ERROR_TYPES.AUTHENTICATION,
    ctaComponent,
  });

/** False: the shopper has been told, and the caller only stops. */
export function* verifyUserLoggedInStatus(): SagaGenerator<boolean> {
  try {
    if (yield* call(readKey, 'loggedIn_access_token')) return true;
  } catch (error) {
    // One failed read is no reason to sign anybody out.
    logFailure('Reading the session:', error);
    showSessionError('OK');
    return false;
  }
  showSessionError('GO_TO_HOME', CART_SESSION_EXPIRED);
  yield* put(disableShippingSectionAction());
  yield* put(hidePaymentsSectionAction());
  // The session is over already, so the services need not be told.
  yield* put(logout({ from: 'tokenExpirySaga' }));
  return false;
}

export function* needLogin(): SagaGenerator<void> {
  if (!(yield* verifyUserLoggedInStatus())) throw new AlreadyShownError('No session');
}
