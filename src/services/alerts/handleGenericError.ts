/** Shows errors of the basket, the checkout and the payment in a dialog, with an error code and one button. */
import { logFailure, logForDeveloper, logInfo } from '@/platform/log';
import { ApiError } from '../http';
import { toList } from '../records';
import { AlertManager, CTA_COMPONENT, type CtaComponent, setStatusTextLookup } from './alertManager';
import { errors, getErrorMessageFromStatusCode } from './errorTexts';
import { Loader } from './loader';

setStatusTextLookup(getErrorMessageFromStatusCode);

/** Kinds of errors, for the console. The shopper doesn't see them. */
export const ERROR_TYPES = {
  AUTHENTICATION: 'authentication',
  VALIDATION: 'validation',
  NETWORK: 'network',
  SYSTEM: 'system',
  GENERIC: 'generic',
} as const;

interface GenericErrorOptions {
  /** The caught error. If you pass one, `message` is only shown with `isStatusCode` or `useApiMessage`. */
  error?: unknown;
  /** A text, or a status code of the backend if `isStatusCode` is set. */
  message?: string;
  isStatusCode?: boolean;
  /** Shows the backend's own message. If there is none, shows `message`. */
  useApiMessage?: boolean;
  errorCode?: string;
  errorType?: (typeof ERROR_TYPES)[keyof typeof ERROR_TYPES];
  ctaComponent?: CtaComponent;
}

interface ErrorBody {
  errors?: { message?: string }[];
}

/** Returns the backend's message, or that of another error, such as a lost connection. */
function getErrorMessage(error: unknown) {
  if (error instanceof ApiError) return (error.record.body as ErrorBody | null)?.errors?.[0]?.message;
  // A message with JSON isn't meant for the shopper.
  return error instanceof Error && !error.message.includes('{') ? error.message : undefined;
}

function getDialogText({ error, message, isStatusCode, useApiMessage }: GenericErrorOptions) {
  if (message && isStatusCode) return getErrorMessageFromStatusCode(message);
  if (useApiMessage) return getErrorMessage(error) || message || errors.en.long;
  return (!error && message) || errors.en.long;
}

/** Shows the error dialog, and hides the loading overlay. */
export function handleGenericError(options: GenericErrorOptions = {}) {
  const { errorCode, errorType = ERROR_TYPES.GENERIC, ctaComponent = CTA_COMPONENT.GO_TO_HOME } = options;
  logForDeveloper(options.error);
  logInfo(`[ErrorHandling] ${errorType} error with code:`, errorCode);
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

/** Status code for a missing delivery slot. It's the only problem with which the shopper can continue. */
const SLOT_UNAVAILABLE = 'zelvo.slot.notavailable.error.message.shippingdetailsapi';

const getProblemText = (problem: CartProblem | undefined) =>
  problem?.statusCode
    ? getErrorMessageFromStatusCode(problem.statusCode, problem.params)
    : problem?.message || problem?.errorMessage;

type CartResponse = { cartValidationResponse?: CartValidationResponse | null } | null | undefined;

/** Returns true if the cart in the response has a problem that keeps the shopper from going on. */
export function hasBlockingCartError(response: CartResponse) {
  const problems = response?.cartValidationResponse ?? {};
  const hasProblems = Object.keys(problems).length > 0;
  // The status code may be in any of the lists of problems.
  return hasProblems && !JSON.stringify(problems).includes(`"${SLOT_UNAVAILABLE}"`);
}

/** Shows the first problem of the cart in the response. Returns true if the caller must stop because of it. */
export function handleApiResponseValidationErrors(response: CartResponse, errorCode?: string) {
  const problems = response?.cartValidationResponse ?? {};
  if (Object.keys(problems).length === 0) return false;
  try {
    const mustStop = hasBlockingCartError(response);
    handleGenericError({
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
