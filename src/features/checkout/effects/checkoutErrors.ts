/** Error handling of the checkout: a worker that fails shows one error dialog with the code of the failed step. */
import { call, put, race, type SagaGenerator, take } from 'typed-redux-saga';
import { logFailure } from '@/platform/log';
import { AlertManager, CTA_COMPONENT, type ErrorDialogButton } from '@/services/alerts/alertManager';
import { ERROR_TYPES, showErrorDialog } from '@/services/alerts/errorDialogs';
import { getStopLoadingActionType } from '@/services/slices/requestSlice';
import { type StartAction, watch } from '@/services/workers';
import { CHECKOUT_STEP, updateCheckoutStep } from '../state/steps';

/** Thrown after an error dialog was shown. Code that catches this error must not show another dialog. */
export class AlreadyShownError extends Error {
  constructor(
    message: string,
    /** Whether the dialog's button keeps the shopper on the page, instead of leading to another one. */
    readonly canStayOnPage = false,
  ) {
    super(message);
  }
}

/** Error types by the second part of an error code: "QS-NE-03" is a network error. */
const ERROR_TYPE_BY_CODE: Readonly<Record<string, (typeof ERROR_TYPES)[keyof typeof ERROR_TYPES]>> = {
  AU: ERROR_TYPES.AUTHENTICATION,
  VL: ERROR_TYPES.VALIDATION,
  NE: ERROR_TYPES.NETWORK,
  SY: ERROR_TYPES.SYSTEM,
};

export interface ErrorDialogOptions {
  /** Text of the dialog. By default, it says that something went wrong. */
  message?: string;
  /** Whether `message` is a status code of the backend. The dialog then shows the text for this code. */
  isStatusCode?: boolean;
  /** Action of the dialog's button. By default, it leads to the basket. */
  ctaComponent?: ErrorDialogButton;
}

/** Shows an error dialog with this error code, then throws an `AlreadyShownError`. */
export function showErrorAndThrow(errorCode: string, options: ErrorDialogOptions = {}): never {
  const [, category = ''] = errorCode.split('-');
  const errorType = ERROR_TYPE_BY_CODE[category];
  showErrorDialog({ errorCode, errorType, ctaComponent: CTA_COMPONENT.GO_TO_CART, ...options });
  const canStayOnPage = options.ctaComponent === CTA_COMPONENT.OK;
  throw new AlreadyShownError(errorCode, canStayOnPage);
}

/** Runs a step. If it fails, shows an error dialog and throws, unless the step has already shown its own dialog. */
export function* withErrorDialog<Result>(
  errorCode: string,
  step: () => SagaGenerator<Result>,
  options?: ErrorDialogOptions,
): SagaGenerator<Result> {
  try {
    return yield* step();
  } catch (error) {
    if (error instanceof AlreadyShownError) throw error;
    logFailure(errorCode, error);
    return showErrorAndThrow(errorCode, options);
  }
}

const BACK_TO_BASKET = updateCheckoutStep(CHECKOUT_STEP.BASKET);

/** Checks whether an action takes the shopper from the checkout back to the basket. */
export const isLeaveCheckoutAction = ({ type, payload }: { type: string; payload?: unknown }) =>
  type === BACK_TO_BASKET.type && payload === BACK_TO_BASKET.payload;

/**
 * Creates a watcher that starts the worker for each action of this type. The worker is cancelled when the shopper
 * returns to the basket. Otherwise, its error dialogs and changes would appear there.
 */
export const watchInCheckout = <Payload>(
  startType: string,
  errorCode: string,
  worker: (payload: Payload) => SagaGenerator<void>,
) =>
  watch(startType, 'latest', function* workInCheckout({ payload }: StartAction<Payload>) {
    // Hide the message that delivery dates have changed, because it is about the shopper's previous choice.
    AlertManager.dismissDeliveryInfoOnNavigation();
    try {
      const runWorker = () => withErrorDialog(errorCode, () => worker(payload));
      yield* race({ isDone: call(runWorker), hasLeftCheckout: take(isLeaveCheckoutAction) });
    } catch (error) {
      if (!(error instanceof AlreadyShownError)) throw error;
    }
    // If the worker was cancelled or has failed, its request is still marked as loading. Without this action, a screen
    // would go on waiting for the response.
    yield* put({ type: getStopLoadingActionType(startType) });
  });
