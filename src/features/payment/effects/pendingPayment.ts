/**
 * Handles orders that are placed first and paid afterwards, with a UPI app or a QR code. Currently, only shoppers in
 * stores pay like this, with a UPI app. Online, no page of the app starts such an order yet.
 */
import { Linking, Platform } from 'react-native';
import { call, delay, put, type SagaGenerator, select } from 'typed-redux-saga';
import { logFailure } from '@/platform/log';
import { AlertManager, TOAST_TYPE } from '@/services/alerts/alertManager';
import { QUICK_CHECKOUT_ERRORS } from '@/services/alerts/errorCodes';
import { withTimeout } from '@/services/withTimeout';
import { type StartAction, watch } from '@/services/workers';
import type { RootState } from '@/shell/store/reducers';
import {
  createPendingPaymentTransactionApi,
  placeOrderApi,
  verifyTransactionStatusApi,
} from '../api/pendingPayment';
import {
  WATCH_CREATE_PENDING_PAYMENT_TRANSACTION_REQUEST_SAGA,
  WATCH_PLACE_ORDER_REQUEST_SAGA,
  WATCH_QR_PAYMENT_STATUS,
} from '../state/actionTypes';
import { getQuickCheckoutReactConfigData } from '../state/configuration';
import { updatePaymentDataWithQRCodeDataAction } from '../state/paymentDetails';
import { getPaymentDataReduxState, getSelectedPaymentMethodSelector } from '../state/selectors';
import {
  callQRPaymentStatusApiAction,
  getCreatePaymentTransactionApiRequestData,
  getCreatePendingPaymentTransactionApiRequestData,
} from '../state/transactionRequest';
import { createApprovedOutcome, createPaymentError, type PaymentOutcome, showOrder } from './paymentOutcome';
import { type AllowBrowsing, watchOnlinePayment } from './payNow';

const { CONFIGURATION_ERROR } = QUICK_CHECKOUT_ERRORS.PAYMENT.PAYMENT_TRANSACTION_SAGA.SYSTEM;

export const watchPlaceOrderRequestSaga = watchOnlinePayment(
  WATCH_PLACE_ORDER_REQUEST_SAGA,
  getCreatePaymentTransactionApiRequestData,
  function* placeOrder(body): SagaGenerator<PaymentOutcome> {
    const { order, cartValidationResponse } = yield* call(placeOrderApi, body);
    const orderCode = order?.code;
    const isPaid = cartValidationResponse?.authorizationResult?.paymentStatus === 'SUCCESS';
    if (!orderCode || !isPaid) throw createPaymentError(CONFIGURATION_ERROR, orderCode);
    return () => showOrder(orderCode);
  },
);

export const showErrorToast = (message: string) =>
  AlertManager.showToast({ message, type: TOAST_TYPE.ERROR });
export const UPI_FAILURE_MESSAGES = {
  Failed: 'Sorry, your payment attempt has failed. Please try again or choose other payment method.',
  late: "You've have exceeded the maximum time limit to complete the transaction. Please try again.",
  'no app': 'App not available on your device, please try another app for payment',
} as const;

/** Says how often to request a payment's status. */
interface PollingTimes {
  secondsBeforeFirst?: number;
  secondsBetween: number;
  /** Time after which the app stops waiting for the payment. */
  maxSeconds: number;
}

const STATUS_TIMEOUT_MS = 10000;

/**
 * Fetches the status of a payment. Returns undefined if the request fails, because the phone may only be offline for a
 * moment while the UPI app is open. The caller then requests the status again.
 */
function* fetchPaymentStatus(orderCode: string) {
  try {
    const response = yield* withTimeout(STATUS_TIMEOUT_MS, () => call(verifyTransactionStatusApi, orderCode));
    return response?.status;
  } catch (error) {
    logFailure('The status of a payment:', error);
    return undefined;
  }
}

/**
 * Requests a payment's status repeatedly, until the shopper has paid or the payment has failed. Returns "late" after
 * the time limit. Returns undefined as soon as `isShopperWaiting` returns false.
 */
function* pollPaymentStatus(
  orderCode: string,
  { secondsBeforeFirst = 0, secondsBetween, maxSeconds }: PollingTimes,
  isShopperWaiting: (state: RootState) => boolean = () => true,
) {
  // Count at least one second for each request. Otherwise, a configured time of 0 would never reach the limit.
  const countedSeconds = Math.max(secondsBetween, 1);
  let secondsToNext = secondsBeforeFirst;
  for (let elapsed = secondsBeforeFirst; elapsed < maxSeconds; elapsed += countedSeconds) {
    yield* delay(1000 * secondsToNext);
    secondsToNext = secondsBetween;
    const mustContinue = yield* select(isShopperWaiting);
    if (!mustContinue) return undefined;
    const status = yield* fetchPaymentStatus(orderCode);
    if (status === 'Success' || status === 'Failed') return status;
  }
  return 'late';
}

/** Links that open a certain UPI app on an iPhone. An Android phone asks the shopper which app to use. */
const UPI_APP_LINKS: Readonly<Record<string, string>> = {
  GPay: 'gpay://upi/pay?',
  PhonePe: 'phonepe://upi/pay?',
  Paytm: 'paytm://upi/pay?',
  BHIM: 'bhim://upi/pay?',
  CRED: 'credpay://upi/pay?',
};

/**
 * Opens the shopper's UPI app, waits until they have paid there, and returns the payment's status. Returns "late" if
 * they haven't paid within the time limit, and "no app" if the phone has no UPI app. `paymentQuery` is the part of the
 * app's link that describes the payment.
 */
export function* payWithUpiApp(orderCode: string, paymentQuery: string, allowBrowsing: AllowBrowsing) {
  const { selectedPaymentCode = '' } = yield* select(getPaymentDataReduxState);
  const appLink = (Platform.OS === 'ios' && UPI_APP_LINKS[selectedPaymentCode]) || 'upi://pay?';
  try {
    yield* call(() => Linking.openURL(appLink + paymentQuery));
  } catch {
    return 'no app';
  }
  yield* allowBrowsing();
  const { upiIntentTimer } = (yield* select(getQuickCheckoutReactConfigData)).common;
  const status = yield* pollPaymentStatus(orderCode, {
    secondsBetween: upiIntentTimer?.verifyTransactionStatusApiInterval ?? 5,
    maxSeconds: upiIntentTimer?.verifyTransactionStatusApiLimit ?? 300,
  });
  // The status is never undefined here, because nothing stops the requests before the time limit.
  return status ?? 'late';
}

export const watchCreatePendingPaymentTransactionRequestSaga = watchOnlinePayment(
  WATCH_CREATE_PENDING_PAYMENT_TRANSACTION_REQUEST_SAGA,
  getCreatePendingPaymentTransactionApiRequestData,
  function* createPendingPaymentTransaction(body, allowBrowsing): SagaGenerator<PaymentOutcome> {
    const { order, cartValidationResponse } = yield* call(createPendingPaymentTransactionApi, body);
    const {
      orderCode = order?.code,
      intentURIData: paymentQuery,
      qrPaymentCode,
    } = cartValidationResponse?.authorizationResult ?? {};

    if (orderCode && paymentQuery) {
      const result = yield* payWithUpiApp(orderCode, paymentQuery, allowBrowsing);
      return result === 'Success'
        ? createApprovedOutcome(orderCode, showOrder)
        : () => showErrorToast(UPI_FAILURE_MESSAGES[result]);
    }
    if (!orderCode || !qrPaymentCode) throw createPaymentError(CONFIGURATION_ERROR, orderCode);
    return function* showQrCode() {
      yield* put(updatePaymentDataWithQRCodeDataAction({ qrPaymentCode, orderCode }));
      yield* put(callQRPaymentStatusApiAction({ orderCode }));
    };
  },
);

const isQrCodeSelected = (state: RootState) => getSelectedPaymentMethodSelector(state) === 'QR_CODE';

export const watchQRPaymentStatusSaga = watch(
  WATCH_QR_PAYMENT_STATUS,
  'latest',
  function* handleQRPaymentStatusCheck({ payload: { orderCode } }: StartAction<{ orderCode: string }>) {
    const { common } = yield* select(getQuickCheckoutReactConfigData);
    const pollingTimes = {
      secondsBeforeFirst: common.checkQRStatusTimeoutInSecs ?? 45,
      secondsBetween: common.checkQRStatusIntervalInSecs ?? 5,
      maxSeconds: common.qrPaymentMaxAllowedTimeInSecs ?? 600,
    };
    const status = yield* pollPaymentStatus(orderCode, pollingTimes, isQrCodeSelected);
    const hasChangedMethod = !status;
    if (hasChangedMethod) return;
    if (status === 'Success') {
      yield* showOrder(orderCode);
      return;
    }
    yield* put(updatePaymentDataWithQRCodeDataAction({ qrPaymentCode: '' }));
    showErrorToast(UPI_FAILURE_MESSAGES[status]);
  },
);
