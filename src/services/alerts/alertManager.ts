/** Shows dialogs and toasts from any code. The `AlertProvider` component displays what the channel below contains. */
import { Alert, type AlertButton, AppState, type AlertOptions as PlatformOptions } from 'react-native';
import { PINCODE_CHANGE_COMMUNICATION_PAYMENT } from '@/config/appConstants';
import { waitUntilActive } from '@/platform/waitUntilActive';
import { createChannel } from '../channel';
import { NavigationService } from '../navigation/navigationService';
import { ErrorCodeManager } from './errorCodeManager';
import { haptics } from './haptics';

export const TOAST_TYPE = {
  SUCCESS: 'success',
  ERROR: 'error',
  INFO: 'info',
  WARNING: 'warning',
  GREY_INFO: 'grey_info',
} as const;
export const FONT_WEIGHT = {
  REGULAR: 'regular',
  MEDIUM: 'medium',
  SEMIBOLD: 'semibold',
  BOLD: 'bold',
} as const;
/** Actions for the button of an error dialog. */
export const CTA_COMPONENT = { GO_TO_HOME: 'GO_TO_HOME', GO_TO_CART: 'GO_TO_CART', OK: 'OK' } as const;
/** How long a toast is shown, in milliseconds. */
export const AUTO_DISMISS_DURATION = { SHORT: 2000, MEDIUM: 4000, LONG: 6000 } as const;

type ValueOf<Table> = Table[keyof Table];
export type ToastType = ValueOf<typeof TOAST_TYPE>;
export type FontWeight = ValueOf<typeof FONT_WEIGHT>;
export type CtaComponent = ValueOf<typeof CTA_COMPONENT>;

interface MessageOptions {
  message?: string;
  /** Status code of the backend. If it is given, its text is shown instead of `message`. */
  statusCode?: string | null;
  /** Parameters that the backend sent with the status code. The first may be an amount for the text. */
  globalErrorParams?: readonly unknown[] | null;
  /** Code for customer support. It is shown after the message. */
  errorCode?: string | null;
}

const { formatErrorMessage } = ErrorCodeManager;

let getStatusText = (_statusCode: string, _params?: readonly unknown[] | null) => '';

/**
 * Sets the function that returns the text of a status code. The many texts are loaded later than this file, together
 * with the workers, because only workers receive status codes.
 */
export function setStatusTextLookup(newGetStatusText: typeof getStatusText) {
  getStatusText = newGetStatusText;
}

const getLocalizedErrorMessage = (
  statusCode: string,
  params?: readonly unknown[] | null,
  errorCode?: string | null,
) => formatErrorMessage(getStatusText(statusCode, params), errorCode);

function getMessageText({ message = '', statusCode, globalErrorParams, errorCode }: MessageOptions) {
  if (statusCode) return getLocalizedErrorMessage(statusCode, globalErrorParams, errorCode);
  return errorCode ? formatErrorMessage(message, errorCode) : message;
}

interface AlertOptions extends MessageOptions {
  title?: string;
  buttons?: readonly AlertButton[];
  options?: PlatformOptions;
}

const createDialog = ({
  title = 'Alert',
  buttons = [{ text: 'OK' }],
  options = {},
  ...messageOptions
}: AlertOptions) => ({ title, buttons, options, ...messageOptions, message: getMessageText(messageOptions) });

interface ToastOptions extends MessageOptions {
  type?: ToastType;
  /** Milliseconds until the toast disappears. */
  duration?: number;
  /** If false, the toast stays until the shopper closes it. */
  autoClose?: boolean;
  animationFrom?: 'top' | 'bottom';
  /** Distance from the top edge, for a toast that comes from there. */
  topConstraint?: number;
  /** Distance from the bottom edge, for a toast that comes from there. */
  bottomConstraint?: number;
  /** Image to show instead of the shop's logo. */
  icon?: string | number;
  useConceptLogo?: boolean;
  fontWeight?: FontWeight;
  onShow?: () => void;
  onHide?: () => void;
  onClose?: () => void;
}

let toastCount = 0;

const createToast = ({
  type = TOAST_TYPE.INFO,
  duration = AUTO_DISMISS_DURATION.MEDIUM,
  autoClose = true,
  animationFrom = 'top',
  useConceptLogo = true,
  fontWeight = FONT_WEIGHT.SEMIBOLD,
  ...rest
}: ToastOptions) => ({
  ...rest,
  /** Different for each toast, even if two have the same text. */
  id: ++toastCount,
  message: getMessageText(rest),
  type,
  duration,
  autoClose,
  animationFrom,
  useConceptLogo,
  fontWeight,
  onHide() {
    setToast(null);
    rest.onHide?.();
  },
});

export type Dialog = ReturnType<typeof createDialog>;
export type Toast = ReturnType<typeof createToast>;

interface AlertState {
  isAlertVisible: boolean;
  currentAlert: Dialog | null;
  stripVisible: boolean;
  stripData: Toast | null;
}

const NO_ALERT: AlertState = {
  isAlertVisible: false,
  currentAlert: null,
  stripVisible: false,
  stripData: null,
};

export const alertChannel = createChannel(NO_ALERT);
const { get: getAlertState, set, subscribe: registerCallback } = alertChannel;

function setDialog(currentAlert: Dialog | null) {
  set({ ...getAlertState(), isAlertVisible: currentAlert !== null, currentAlert });
}
function setToast(stripData: Toast | null) {
  set({ ...getAlertState(), stripVisible: stripData !== null, stripData });
}

/** Closes the dialog and runs the button's action. */
export function pressButton(button: AlertButton) {
  setDialog(null);
  button.onPress?.();
}

/**
 * Shows the dialog with the phone's own controls. In the browser, this does nothing, and `AlertProvider` displays it.
 */
const showNativeDialog = ({ title, message, buttons, options }: Dialog) =>
  Alert.alert(
    title,
    message,
    buttons.map((button) => ({ ...button, onPress: () => pressButton(button) })),
    options,
  );

/**
 * Shows the dialog when the shopper returns to the app, because a phone loses a dialog that opens behind another app.
 * If a newer dialog has replaced it by then, only the newer one is shown.
 */
async function showNativeDialogOnReturn(dialog: Dialog) {
  await waitUntilActive();
  if (getAlertState().currentAlert === dialog) showNativeDialog(dialog);
}

function showAlert(options: AlertOptions = {}) {
  const dialog = createDialog(options);
  haptics.triggerHapticFeedback('normal');
  if (AppState.currentState === 'background') void showNativeDialogOnReturn(dialog);
  else showNativeDialog(dialog);
  setDialog(dialog);
}

/** Shows a toast in place of the current one. */
function showToast(options: ToastOptions = {}) {
  const toast = createToast(options);
  haptics.triggerHapticFeedback(toast.type);
  setToast(toast);
  toast.onShow?.();
}

let recoverCheckout = () => {};

/**
 * Sets the function that resets the checkout after an error. Error dialogs call it before their button opens the home
 * page or the basket.
 */
export function setErrorRecovery(newRecoverCheckout: () => void) {
  recoverCheckout = newRecoverCheckout;
}

const CTA_BUTTONS: Readonly<Record<CtaComponent, AlertButton>> = {
  GO_TO_HOME: {
    text: 'Go to Home',
    onPress() {
      recoverCheckout();
      NavigationService.navigateToHome();
    },
  },
  GO_TO_CART: {
    text: 'Go to Cart',
    onPress() {
      recoverCheckout();
      NavigationService.returnToCart();
    },
  },
  OK: { text: 'OK' },
};

interface ErrorNotificationOptions extends MessageOptions {
  notifyType?: 'success' | 'error';
  ctaComponent?: CtaComponent;
  /** If false, shows a dialog with one button instead of a toast. */
  autoClose?: boolean;
}

function showErrorNotification({
  notifyType = 'error',
  ctaComponent = CTA_COMPONENT.GO_TO_HOME,
  autoClose = true,
  ...messageOptions
}: ErrorNotificationOptions) {
  if (autoClose) showToast({ ...messageOptions, type: notifyType });
  else showAlert({ ...messageOptions, title: 'Error', buttons: [CTA_BUTTONS[ctaComponent]] });
}

const showFavouriteMessage = (message: string) =>
  showToast({
    type: TOAST_TYPE.GREY_INFO,
    message,
    topConstraint: 60,
    duration: AUTO_DISMISS_DURATION.SHORT,
    useConceptLogo: false,
  });

export const AlertManager = {
  ...haptics,
  showAlert,
  showToast,
  showErrorNotification,
  getLocalizedErrorMessage,
  setCurrentPage: ErrorCodeManager.setCurrentPage,
  getAlertState,
  registerCallback,
  notifyCallbacks: () => set({ ...getAlertState() }),
  hide: () => set(NO_ALERT),

  showPaymentCancellationNotification: () =>
    showToast({ message: 'Transaction cancelled.', topConstraint: 120 }),

  showSessionExpiredMessage: () =>
    showToast({
      message: 'Session expired. Please login again.',
      animationFrom: 'bottom',
      bottomConstraint: 180,
    }),

  showReviewSubmitMessage: () =>
    showToast({
      type: TOAST_TYPE.GREY_INFO,
      message:
        'Yay! Your review has been submitted successfully. It is under moderation and will be published soon.',
      topConstraint: 120,
      duration: AUTO_DISMISS_DURATION.LONG,
      useConceptLogo: false,
    }),

  showFavouriteAddBasketMessage: () => showFavouriteMessage('\t\tNice pick! Product added to basket.'),
  showFavouriteAddBasketFailureMessage: () => showFavouriteMessage('\t\tOops, Something went wrong!\n'),

  /** Informs the shopper about new delivery dates and offers. Doesn't replace an error or another important toast. */
  showDeliveryInfoUpdateNotification() {
    const { stripData: currentToast } = getAlertState();
    const isImportant = currentToast && currentToast.type !== TOAST_TYPE.GREY_INFO;
    if (isImportant) return;
    showToast({
      type: TOAST_TYPE.GREY_INFO,
      message: PINCODE_CHANGE_COMMUNICATION_PAYMENT,
      animationFrom: 'bottom',
      bottomConstraint: 97,
      autoClose: false,
      useConceptLogo: false,
      fontWeight: FONT_WEIGHT.REGULAR,
    });
  },

  /**
   * Closes a grey toast. Call this when the shopper leaves the page, because grey toasts only concern the current page.
   */
  dismissDeliveryInfoOnNavigation() {
    if (getAlertState().stripData?.type === TOAST_TYPE.GREY_INFO) setToast(null);
  },
};
