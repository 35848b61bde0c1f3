/** Looks at the basket once more before the checkout opens. Whatever is against it ends in a dialog with its code. */

import { call, put, type SagaGenerator } from 'typed-redux-saga';
import { GUEST_USER, QUICK_CHECKOUT_PAGE_URL } from '@/config/appConstants';
import { CTA_COMPONENT } from '@/services/alerts/alertManager';
import { QUICK_CHECKOUT_ERRORS } from '@/services/alerts/errorCodes';
import {
  ERROR_TYPES,
  handleApiResponseValidationErrors,
  handleGenericError,
} from '@/services/alerts/handleGenericError';
import { ApiError } from '@/services/http';
import { navigate } from '@/services/navigation/navigation';
import { NavigationService } from '@/services/navigation/navigationService';
import { pushGaEvent } from '@/services/reports';
import { getCartEventData } from '@/services/reports/cartEventData';
import { logFacebookEvent } from '@/services/reports/facebook';
import { getFormatedCartDataForFbEvents } from '@/services/reports/orderEventData';
import { getUserStatusDetails } from '@/services/session/userStatus';
import { withLoadingOverlay } from '@/services/withCleanup';
import { watch } from '@/services/workers';
import { isCartLost } from '../api/cart';
import { VERIFY_USER_CART_DETAILS_SAGA_BEFORE_PAYMENT_REDIRECT } from '../state/actionTypes';
import { type CartAnswer, isCartThere } from '../state/cartAnswer';
import { hideCartDrawer } from '../state/page';
import { withCartLock } from './cartChanges';
import { fetchCurrentCart, updateCartInStore } from './refreshCart';

const { AUTHENTICATION, VALIDATION, SYSTEM, NETWORK } = QUICK_CHECKOUT_ERRORS.CART.VERIFY_CART_DETAILS_SAGA;
const EMPTY_CART_ERROR = {
  message: 'cart.entries.missing',
  isStatusCode: true,
  ctaComponent: CTA_COMPONENT.GO_TO_HOME,
};

const showCheckoutError = (errorCode: string, errorType: keyof typeof ERROR_TYPES, how: object = {}) =>
  handleGenericError({
    errorCode,
    errorType: ERROR_TYPES[errorType],
    ctaComponent: CTA_COMPONENT.OK,
    ...how,
  });

function* verifyCartDetails(): SagaGenerator<void> {
  const status = yield* call(getUserStatusDetails);
  if (status.userType === GUEST_USER)
    return showCheckoutError(AUTHENTICATION.TOKEN_INVALID, 'AUTHENTICATION');
  if (!status._kvnub) return showCheckoutError(VALIDATION.CART_EMPTY, 'VALIDATION');

  const askedFrom = NavigationService.getCurrentRouteName();
  let answer: CartAnswer;
  try {
    answer = yield* withCartLock(fetchCurrentCart);
  } catch (error) {
    // Where no answer came, the words are the phone's own.
    const how = isCartLost(error) ? EMPTY_CART_ERROR : { error, useApiMessage: error instanceof ApiError };
    return showCheckoutError(NETWORK.CART_DETAILS_API_FAILED, 'NETWORK', how);
  }
  // Whoever has gone back meanwhile stays where they are.
  if (NavigationService.getCurrentRouteName() !== askedFrom) return;
  if (!isCartThere(answer))
    return showCheckoutError(VALIDATION.CART_RESPONSE_STRUCTURE_INVALID, 'VALIDATION', EMPTY_CART_ERROR);
  if (handleApiResponseValidationErrors(answer, VALIDATION.CART_VALIDATION_FAILED)) {
    return yield* updateCartInStore(answer, true);
  }
  void pushGaEvent(getCartEventData({ eventType: 'CHECKOUT_EVENT' }));
  yield* put(hideCartDrawer());
  void logFacebookEvent('InitiatedCheckout', getFormatedCartDataForFbEvents(answer));
  // From there on the checkout says itself when the shopper must wait.
  yield* call(navigate, QUICK_CHECKOUT_PAGE_URL);
}

export const watchVerifyCartDetailsRequest = watch(
  VERIFY_USER_CART_DETAILS_SAGA_BEFORE_PAYMENT_REDIRECT,
  'latest',
  function* handleVerifyCartDetailsRequest() {
    try {
      // Until the checkout opens, or a dialog takes its place.
      yield* withLoadingOverlay(verifyCartDetails);
    } catch (error) {
      showCheckoutError(SYSTEM.HANDLER_FUNCTION_ERROR, 'SYSTEM', { error });
    }
  },
);
