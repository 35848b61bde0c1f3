/** Shows errors of the basket, the checkout and the payment in a dialog, with an error code and one button. */
import { logFailure, logForDeveloper, logInfo } from '@/platform/log';
import { ApiError } from '../http';
import { toList } from '../records';
import { AlertManager, CTA_COMPONENT, type ErrorDialogButton, setStatusTextLookup } from './alertManager';
import { errorTexts, getErrorMessageFromStatusCode } from './errorTexts';
import { Loader } from './loader';

setStatusTextLookup(getErrorMessageFromStatusCode);

/** Kinds of errors. They are only logged to the console, and not shown to the shopper. */
export const ERROR_TYPES = {
  AUTHENTICATION: 'authentication',
  VALIDATION: 'validation',
  NETWORK: 'network',
  SYSTEM: 'system',
  GENERIC: 'generic',
} as const;

interface ShowErrorDialogOptions {
  /**
   * The caught error. If you pass one, a general text is shown instead of `message`, unless `isStatusCode` or
   * `useApiMessage` is true.
   */
  error?: unknown;
  /** A text to show, or a status code of the backend if `isStatusCode` is true. */
  message?: string;
  isStatusCode?: boolean;
  /** Shows the message that the backend sent with the error. If there is none, shows `message`. */
  useApiMessage?: boolean;
  errorCode?: string;
  errorType?: (typeof ERROR_TYPES)[keyof typeof ERROR_TYPES];
  ctaComponent?: ErrorDialogButton;
}

interface ErrorBody {
  errors?: { message?: string }[];
}

/** Returns the message that the backend sent with the error, or the message of another error, such as a timeout. */
function getErrorMessage(error: unknown) {
  if (error instanceof ApiError) return (error.record.body as ErrorBody | null)?.errors?.[0]?.message;
  if (!(error instanceof Error)) return undefined;
  // A message that contains JSON is meant for developers, not for the shopper.
  const isTechnical = error.message.includes('{');
  return isTechnical ? undefined : error.message;
}

const GENERAL_TEXT = errorTexts.en.long;

function getDialogText({ error, message = '', isStatusCode, useApiMessage }: ShowErrorDialogOptions) {
  const statusCode = isStatusCode && message;
  if (statusCode) return getErrorMessageFromStatusCode(statusCode);
  const text = message || GENERAL_TEXT;
  if (useApiMessage) return getErrorMessage(error) || text;
  return error ? GENERAL_TEXT : text;
}

/** Shows the error dialog, and hides the loading overlay. */
export function showErrorDialog(options: ShowErrorDialogOptions = {}) {
  const { errorCode, errorType = ERROR_TYPES.GENERIC, ctaComponent = CTA_COMPONENT.GO_TO_HOME } = options;
  logForDeveloper(options.error);
  logInfo(`[ErrorHandling] ${errorType} error with code:`, errorCode);
  // Unless the button is "OK", it opens another page, which the message about delivery dates doesn't concern.
  if (ctaComponent !== CTA_COMPONENT.OK) AlertManager.dismissDeliveryInfoOnNavigation();
  Loader.hide();
  AlertManager.showErrorNotification({
    message: getDialogText(options),
    errorCode,
    ctaComponent,
    autoClose: false,
  });
}

interface CartProblem {
  statusCode?: string;
  params?: unknown[];
  message?: string;
  errorMessage?: string;
}
interface CartEntryProblem {
  /** Number of the cart entry. */
  key?: number;
  statusCode?: string;
  value?: CartProblem;
}
/** Problems that the backend has found in a cart. They are part of a successful response. */
export interface CartValidationResponse {
  globalErrors?: CartProblem[] | null;
  validationErrors?: CartProblem[] | null;
  cartEntryErrors?: CartEntryProblem[] | null;
}

/** Status code for an unavailable delivery slot while the shopper can still continue without one. */
export const NON_BLOCKING_SLOT_ERROR = 'zelvo.slot.notavailable.error.message.shippingdetailsapi';

const getProblemText = (problem: CartProblem | undefined) =>
  problem?.statusCode
    ? getErrorMessageFromStatusCode(problem.statusCode, problem.params)
    : problem?.message || problem?.errorMessage;

type CartResponse = { cartValidationResponse?: CartValidationResponse | null } | null | undefined;

/**
 * Returns true if the cart in the response has a problem that the shopper must solve first. If the shopper can continue
 * without a delivery slot, returns false even if there are other problems. The backend reports these again with the
 * next request of the checkout.
 */
export function hasBlockingCartError(response: CartResponse) {
  const problems = response?.cartValidationResponse ?? {};
  const hasProblems = Object.keys(problems).length > 0;
  // Search the whole text, because the status code may be in any of the lists.
  const canContinueWithoutSlot = JSON.stringify(problems).includes(`"${NON_BLOCKING_SLOT_ERROR}"`);
  return hasProblems && !canContinueWithoutSlot;
}

/**
 * Shows a dialog with the first problem of the cart in the response. Returns true if the shopper must solve the problem
 * before the caller can continue.
 */
export function showCartProblem(response: CartResponse, errorCode?: string) {
  const problems = response?.cartValidationResponse ?? {};
  if (Object.keys(problems).length === 0) return false;
  try {
    const mustStop = hasBlockingCartError(response);
    showErrorDialog({
      message:
        getProblemText(toList(problems.cartEntryErrors)[0]?.value) ||
        getProblemText(toList(problems.validationErrors)[0]) ||
        getProblemText(toList(problems.globalErrors)[0]),
      errorCode,
      errorType: ERROR_TYPES.VALIDATION,
      ctaComponent: mustStop ? CTA_COMPONENT.GO_TO_CART : CTA_COMPONENT.OK,
    });
    return mustStop;
  } catch (error) {
    logFailure('Error in handleApiResponseValidationErrors:', error);
    return false;
  }
}

/** Names under which the web shop uses this code. */
export { showCartProblem as handleApiResponseValidationErrors, showErrorDialog as handleGenericError };
