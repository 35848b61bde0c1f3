/** What keeps a shopper from paying in a store is said above the ways to pay, until they try again. */
import { put, type SagaGenerator } from 'typed-redux-saga';
import { SOMETHING_WENT_WRONG_TRY_LATER } from '@/config/appConstants';
import { Told } from '@/features/checkout/effects/told';
import {
  type CheckoutNotice,
  resetQuickCheckoutHeaderNotification,
  updateQuickCheckoutHeaderNotification,
} from '@/features/checkout/state/page';
import { logFailure } from '@/platform/log';
import { getApiErrorMessage } from '@/services/alerts/apiErrorMessages';
import { listOf } from '@/services/records';
import type { Checked } from '../api/payment';

type WayOn = CheckoutNotice['ctaComponent'];

export function* showNotice(notifyMessage: string, ctaComponent: WayOn = ''): SagaGenerator<void> {
  yield* put(updateQuickCheckoutHeaderNotification({ notifyType: 'info', notifyMessage, ctaComponent }));
}

/** The worker ends with it. */
export function* endWithNotice(notifyMessage: string, wayOn?: WayOn): SagaGenerator<never> {
  yield* showNotice(notifyMessage, wayOn);
  throw new Told(notifyMessage);
}

/** Whatever else goes wrong in the step is told, too. */
export function* withNotice<Result>(step: () => SagaGenerator<Result>, wayOn?: WayOn): SagaGenerator<Result> {
  yield* put(resetQuickCheckoutHeaderNotification());
  try {
    return yield* step();
  } catch (error) {
    if (error instanceof Told) throw error;
    logFailure('Paying in a store:', error);
    return yield* endWithNotice(SOMETHING_WENT_WRONG_TRY_LATER, wayOn);
  }
}

const textOf = (statusCode = '') => getApiErrorMessage(statusCode).message;

export const EMPTY_CART = textOf('cart.entries.missing');

/** What the store has against the cart; undefined: nothing. */
export function problemIn({ result }: Checked) {
  const { cartEntryErrors = {}, globalErrors } = result?.cartValidationResponse ?? {};
  const [ofEntry] = Object.values(cartEntryErrors);
  if (ofEntry) {
    const unknown = 'Oops! your basket item(s) has some issue. Please re-check and try to place an order.';
    return textOf(ofEntry.statusCode) || unknown;
  }
  const [ofCart] = listOf(globalErrors);
  const unknown =
    "We're sorry, we can't continue your payment flow due to technical issues. Please try again later.";
  return ofCart && (textOf(ofCart.statusCode) || unknown);
}
