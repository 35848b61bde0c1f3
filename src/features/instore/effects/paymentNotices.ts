/** What keeps a shopper from paying in a store is said above the ways to pay, until they try again. */
import { put, type SagaGenerator } from 'typed-redux-saga';
import { SOMETHING_WENT_WRONG_TRY_LATER } from '@/config/appConstants';
import { AlreadyShownError } from '@/features/checkout/effects/checkoutErrors';
import {
  type CheckoutNotice,
  resetQuickCheckoutHeaderNotification,
  updateQuickCheckoutHeaderNotification,
} from '@/features/checkout/state/page';
import { logFailure } from '@/platform/log';
import { getApiErrorMessage } from '@/services/alerts/apiErrorMessages';
import { toList } from '@/services/records';
import type { Checked } from '../api/payment';

type NoticeButton = CheckoutNotice['ctaComponent'];

export function* showNotice(notifyMessage: string, look: CheckoutNotice = {}): SagaGenerator<void> {
  yield* put(
    updateQuickCheckoutHeaderNotification({ notifyType: 'info', ctaComponent: '', ...look, notifyMessage }),
  );
}

/** The worker ends with it. */
export function* showNoticeAndThrow(
  notifyMessage: string,
  ctaComponent: NoticeButton = '',
): SagaGenerator<never> {
  yield* showNotice(notifyMessage, { ctaComponent });
  throw new AlreadyShownError(notifyMessage);
}

/** Whatever else goes wrong in the step is told, too. */
export function* withErrorNotice<Result>(
  step: () => SagaGenerator<Result>,
  wayOn?: NoticeButton,
): SagaGenerator<Result> {
  yield* put(resetQuickCheckoutHeaderNotification());
  try {
    return yield* step();
  } catch (error) {
    if (error instanceof AlreadyShownError) throw error;
    logFailure('Paying in a store:', error);
    return yield* showNoticeAndThrow(SOMETHING_WENT_WRONG_TRY_LATER, wayOn);
  }
}

export const EMPTY_CART_PROBLEM = {
  errorType: 'CART_ENTRIES_ERROR',
  statusCode: 'cart.entries.missing',
  notifyMessage: getApiErrorMessage('cart.entries.missing').message,
};

/** What the store has against the cart, and of what kind that is; undefined: nothing. */
export function getCartProblem({ result }: Checked) {
  const { cartEntryErrors = {}, globalErrors } = result?.cartValidationResponse ?? {};
  const [ofCart] = toList(globalErrors);
  const [ofEntry] = Object.values(cartEntryErrors);
  const problem = ofEntry ?? ofCart;
  if (!problem) return undefined;
  const { apiStatusCode, message } = getApiErrorMessage(problem.statusCode ?? '', ofCart?.params);
  const [known, unknown, words] = ofEntry
    ? [
        'CART_ENTRIES_ERROR',
        'INVALID_CART_ENTRIES_ERROR',
        'Oops! your basket item(s) has some issue. Please re-check and try to place an order.',
      ]
    : [
        apiStatusCode,
        'INVALID_GLOBAL_ERROR',
        "We're sorry, we can't continue your payment flow due to technical issues. Please try again later.",
      ];
  return {
    errorType: message ? known : unknown,
    statusCode: apiStatusCode,
    notifyMessage: message || words,
  };
}
