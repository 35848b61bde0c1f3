/** How the checkout's workers fail: the shopper is told once, with the code of the step, and the worker ends. */
import { call, put, race, type SagaGenerator, take } from 'typed-redux-saga';
import { logFailure } from '@/platform/log';
import { AlertManager, CTA_COMPONENT, type CtaComponent } from '@/services/alerts/alertManager';
import { ERROR_TYPES, handleGenericError } from '@/services/alerts/handleGenericError';
import { toDroppedType } from '@/services/slices/requestSlice';
import { type StartAction, watch } from '@/services/workers';
import { updateUserCheckoutStateAction } from '../state/steps';

/** The shopper knows by now; whoever catches it only stops. */
export class AlreadyShownError extends Error {
  constructor(
    what: string,
    /** Whether the shopper can stay on this page. If not, the dialog's one button leads to another. */
    readonly mayStay = false,
  ) {
    super(what);
  }
}

/** By the code's second field. */
const ERROR_TYPE_BY_CODE: Readonly<Record<string, (typeof ERROR_TYPES)[keyof typeof ERROR_TYPES]>> = {
  AU: ERROR_TYPES.AUTHENTICATION,
  VL: ERROR_TYPES.VALIDATION,
  NE: ERROR_TYPES.NETWORK,
  SY: ERROR_TYPES.SYSTEM,
};

export interface ErrorDialogOptions {
  /** Without it, the shopper reads that something went wrong. */
  message?: string;
  isStatusCode?: boolean;
  ctaComponent?: CtaComponent;
}

export function showErrorAndThrow(errorCode: string, words: ErrorDialogOptions = {}): never {
  const errorType = ERROR_TYPE_BY_CODE[errorCode.split('-')[1] ?? ''];
  handleGenericError({ errorCode, errorType, ctaComponent: CTA_COMPONENT.GO_TO_CART, ...words });
  throw new AlreadyShownError(errorCode, words.ctaComponent === CTA_COMPONENT.OK);
}

/** Whatever goes wrong in the step is told under its code, unless a step within it has told already. */
export function* withErrorDialog<Result>(
  errorCode: string,
  step: () => SagaGenerator<Result>,
  words?: ErrorDialogOptions,
): SagaGenerator<Result> {
  try {
    return yield* step();
  } catch (error) {
    if (error instanceof AlreadyShownError) throw error;
    logFailure(errorCode, error);
    return showErrorAndThrow(errorCode, words);
  }
}

const BACK_TO_BASKET = updateUserCheckoutStateAction(1);
export const hasLeftCheckout = ({ type, payload }: { type: string; payload?: unknown }) =>
  type === BACK_TO_BASKET.type && payload === BACK_TO_BASKET.payload;

/** A worker of the checkout's page ends with it: its dialogs, and what it changes, would surprise in the basket. */
export const watchInCheckout = <Payload>(
  start: string,
  errorCode: string,
  worker: (payload: Payload) => SagaGenerator<void>,
) =>
  watch(start, 'latest', function* workInCheckout({ payload }: StartAction<Payload>) {
    // What the last choice has changed is no news beside this one's failure.
    AlertManager.dismissDeliveryInfoOnNavigation();
    try {
      const work = () => withErrorDialog(errorCode, () => worker(payload));
      yield* race({ done: call(work), left: take(hasLeftCheckout) });
    } catch (error) {
      if (!(error instanceof AlreadyShownError)) throw error;
    }
    // Who still waits for an answer waits no longer.
    yield* put({ type: toDroppedType(start) });
  });
