/** Shows why the shopper can't pay in the store, in a notice above the payment methods. */
import { put, type SagaGenerator } from 'typed-redux-saga';
import { SOMETHING_WENT_WRONG_TRY_LATER } from '@/config/appConstants';
import { AlreadyShownError } from '@/features/checkout/effects/checkoutErrors';
import {
  type CheckoutNotice,
  resetQuickCheckoutHeaderNotification,
  updateQuickCheckoutHeaderNotification,
} from '@/features/checkout/state/page';
import { logFailure } from '@/platform/log';
import { getApiErrorDetails } from '@/services/alerts/apiErrorMessages';
import { toList } from '@/services/records';
import type { CartCheckResponse } from '../api/payment';

type NoticeButton = CheckoutNotice['ctaComponent'];

/** Shows a notice on the payment page. `options` can set its type and button. */
export function* showPaymentNotice(notifyMessage: string, options: CheckoutNotice = {}): SagaGenerator<void> {
  yield* put(
    updateQuickCheckoutHeaderNotification({
      notifyType: 'info',
      ctaComponent: '',
      ...options,
      notifyMessage,
    }),
  );
}

/** Shows a notice, then throws an `AlreadyShownError`. This ends the worker without another message. */
export function* showNoticeAndThrow(
  notifyMessage: string,
  ctaComponent: NoticeButton = '',
): SagaGenerator<never> {
  yield* showPaymentNotice(notifyMessage, { ctaComponent });
  throw new AlreadyShownError(notifyMessage);
}

/** Hides the last notice and runs a step of the payment. If the step fails, shows a new notice and throws. */
export function* withErrorNotice<Result>(
  step: () => SagaGenerator<Result>,
  button?: NoticeButton,
): SagaGenerator<Result> {
  yield* put(resetQuickCheckoutHeaderNotification());
  try {
    return yield* step();
  } catch (error) {
    if (error instanceof AlreadyShownError) throw error;
    logFailure('Paying in a store:', error);
    return yield* showNoticeAndThrow(SOMETHING_WENT_WRONG_TRY_LATER, button);
  }
}

export const EMPTY_CART_PROBLEM = {
  errorType: 'CART_ENTRIES_ERROR',
  statusCode: 'cart.entries.missing',
  notifyMessage: getApiErrorDetails('cart.entries.missing').message,
};

const INVALID_ITEM_MESSAGE =
  'Oops! your basket item(s) has some issue. Please re-check and try to place an order.';
const INVALID_CART_MESSAGE =
  "We're sorry, we can't continue your payment flow due to technical issues. Please try again later.";

/**
 * Returns why the backend doesn't accept the cart, or undefined if it accepts the cart. If there are problems with both
 * an item and the whole cart, returns the one with the item.
 */
export function getCartProblem({ result }: CartCheckResponse) {
  const { cartEntryErrors = {}, globalErrors } = result?.cartValidationResponse ?? {};
  const [cartError] = toList(globalErrors);
  const [itemError] = Object.values(cartEntryErrors);
  const error = itemError ?? cartError;
  if (!error) return undefined;

  // Only the errors of the whole cart have `params`, for example the limit that a message about the total mentions.
  const messageParams = cartError?.params;
  const { apiStatusCode: statusCode, message } = getApiErrorDetails(error.statusCode ?? '', messageParams);
  if (itemError) {
    return {
      errorType: message ? 'CART_ENTRIES_ERROR' : 'INVALID_CART_ENTRIES_ERROR',
      statusCode,
      notifyMessage: message || INVALID_ITEM_MESSAGE,
    };
  }
  return {
    // The checkout decides by the type whether the shopper can go on. So each known problem with the cart has its own.
    errorType: message ? statusCode : 'INVALID_GLOBAL_ERROR',
    statusCode,
    notifyMessage: message || INVALID_CART_MESSAGE,
  };
}
