/** How basket, checkout and payment report a failure: a dialog with its code and one way on. */
import { logFailure, logForDeveloper, logInfo } from '@/platform/log';
import { ApiError } from '../http';
import { AlertManager, CTA_COMPONENT, type CtaComponent, setStatusTexts } from './alertManager';
import { errors, getErrorMessageFromStatusCode } from './errorTexts';
import { Loader } from './loader';

setStatusTexts(getErrorMessageFromStatusCode);

/** For the console alone. */
export const ERROR_TYPES = {
  AUTHENTICATION: 'authentication',
  VALIDATION: 'validation',
  NETWORK: 'network',
  SYSTEM: 'system',
  GENERIC: 'generic',
} as const;

interface GenericErrorOptions {
  /** What was caught. Its presence means that `message` is shown only with `useApiMessage`, as a fallback. */
  error?: unknown;
  /** A text, or a status code of the commerce services with `isStatusCode`. */
  message?: string;
  isStatusCode?: boolean;
  /** Shows the service's own words when there are any. */
  useApiMessage?: boolean;
  errorCode?: string;
  errorType?: (typeof ERROR_TYPES)[keyof typeof ERROR_TYPES];
  ctaComponent?: CtaComponent;
}

interface ErrorBody {
  errors?: { message?: string }[];
}

/** The service's words, or those of a failure that is no answer. */
function wordsOf(error: unknown) {
  if (error instanceof ApiError) return (error.record.body as ErrorBody | null)?.errors?.[0]?.message;
  return error instanceof Error && !error.message.includes('{') ? error.message : undefined;
}

function textFor({ error, message, isStatusCode, useApiMessage }: GenericErrorOptions) {
  if (message && isStatusCode) return getErrorMessageFromStatusCode(message);
  const chosen = useApiMessage ? wordsOf(error) || message : !error && message;
  return chosen || errors.en.long;
}

export function handleGenericError(options: GenericErrorOptions = {}) {
  const { errorCode, errorType = ERROR_TYPES.GENERIC, ctaComponent = CTA_COMPONENT.GO_TO_HOME } = options;
  logForDeveloper(options.error);
  logInfo(`[ErrorHandling] ${errorType} error with code:`, errorCode);
  if (ctaComponent !== CTA_COMPONENT.OK) AlertManager.dismissDeliveryInfoOnNavigation();
  Loader.hide();
  AlertManager.showErrorNotification({
    message: textFor(options),
    errorCode,
    ctaComponent,
    autoClose: false,
  });
}

interface Problem {
  statusCode?: string;
  params?: unknown[];
  message?: string;
  errorMessage?: string;
}
interface EntryProblem {
  /** The entry's number. */
  key?: number;
  statusCode?: string;
  value?: Problem;
}
/** What the commerce services find wrong with a cart, beside their answer. */
export interface CartValidationResponse {
  globalErrors?: Problem[] | null;
  validationErrors?: Problem[] | null;
  cartEntryErrors?: EntryProblem[] | null;
}

/** The shopper is told and goes on without a delivery slot. */
const SLOT_UNAVAILABLE = 'zelvo.slot.notavailable.error.message.shippingdetailsapi';

const listOf = <Item>(value: Item[] | null | undefined) => (Array.isArray(value) ? value : []);

const textOf = (problem: Problem | undefined) =>
  problem?.statusCode
    ? getErrorMessageFromStatusCode(problem.statusCode, problem.params)
    : problem?.message || problem?.errorMessage;

type CartAnswer = { cartValidationResponse?: CartValidationResponse | null } | null | undefined;

/** Whether the caller must stop over what is wrong with the cart of an answer. */
export function isCartRefused(answer: CartAnswer) {
  const found = answer?.cartValidationResponse ?? {};
  return Object.keys(found).length > 0 && !JSON.stringify(found).includes(`"${SLOT_UNAVAILABLE}"`);
}

/** Reports what is wrong with the cart of an answer. True: the caller must stop. */
export function handleApiResponseValidationErrors(answer: CartAnswer, errorCode?: string) {
  const found = answer?.cartValidationResponse ?? {};
  if (Object.keys(found).length === 0) return false;
  try {
    const mustStop = isCartRefused(answer);
    handleGenericError({
      message:
        textOf(listOf(found.cartEntryErrors)[0]?.value) ||
        textOf(listOf(found.validationErrors)[0]) ||
        textOf(listOf(found.globalErrors)[0]),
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
