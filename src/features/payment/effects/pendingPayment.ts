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
import { createPendingOrderApi, fetchPaymentStatus, placeOrderApi } from '../api/pendingPayment';
import {
  WATCH_CREATE_PENDING_PAYMENT_TRANSACTION_REQUEST_SAGA,
  WATCH_PLACE_ORDER_REQUEST_SAGA,
  WATCH_QR_PAYMENT_STATUS,
} from '../state/actionTypes';
import { getQuickCheckoutReactConfigData } from '../state/configuration';
import { updatePaymentDataWithQRCodeDataAction } from '../state/paymentDetails';
import { getPaymentData, getSelectedPaymentMethodSelector } from '../state/selectors';
import { createOrderBody, createPendingOrderBody, waitForQrPaymentAction } from '../state/transactionRequest';
import {
  createApprovedOrderCallback,
  createPaymentError,
  type OutcomeCallback,
  reportPaymentAndShowOrder,
} from './paymentOutcome';
import { type UnblockPage, watchOnlinePayment } from './payNow';

const { CONFIGURATION_ERROR } = QUICK_CHECKOUT_ERRORS.PAYMENT.PAYMENT_TRANSACTION_SAGA.SYSTEM;

export const watchPlaceOrder = watchOnlinePayment(
  WATCH_PLACE_ORDER_REQUEST_SAGA,
  createOrderBody,
  function* placeOrder(body): SagaGenerator<OutcomeCallback> {
    const { order, cartValidationResponse } = yield* call(placeOrderApi, body);
    const orderCode = order?.code;
    const isPaid = cartValidationResponse?.authorizationResult?.paymentStatus === 'SUCCESS';
    if (!orderCode || !isPaid) throw createPaymentError(CONFIGURATION_ERROR, orderCode);
    return () => reportPaymentAndShowOrder(orderCode);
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
 * Returns whether a payment has succeeded or failed, or undefined while it is pending. Also returns undefined if the
 * request fails, because the phone may only be offline for a moment while the UPI app is open.
 */
function* fetchPaymentResult(orderCode: string) {
  try {
    const response = yield* withTimeout(STATUS_TIMEOUT_MS, () => call(fetchPaymentStatus, orderCode));
    const status = response?.status;
    return status === 'Success' || status === 'Failed' ? status : undefined;
  } catch (error) {
    logFailure('The status of a payment:', error);
    return undefined;
  }
}

/** Calls `fetchResult` repeatedly, until it returns a result. Returns "late" after the time limit. */
function* pollForResult<Result extends string>(
  { secondsBeforeFirst = 0, secondsBetween, maxSeconds }: PollingTimes,
  fetchResult: () => SagaGenerator<Result | undefined>,
): SagaGenerator<Result | 'late'> {
  let elapsedSeconds = secondsBeforeFirst;
  let secondsToWait = secondsBeforeFirst;
  while (elapsedSeconds < maxSeconds) {
    yield* delay(1000 * secondsToWait);
    const result = yield* fetchResult();
    if (result) return result;
    secondsToWait = secondsBetween;
    // Count at least one second for each request. Otherwise, a configured interval of 0 would never reach the limit.
    elapsedSeconds += Math.max(secondsBetween, 1);
  }
  return 'late';
}

/** Links that open a certain UPI app on an iPhone. */
const UPI_APP_LINKS: Readonly<Record<string, string>> = {
  GPay: 'gpay://upi/pay?',
  PhonePe: 'phonepe://upi/pay?',
  Paytm: 'paytm://upi/pay?',
  BHIM: 'bhim://upi/pay?',
  CRED: 'credpay://upi/pay?',
};

type UpiAppResult = 'Success' | 'Failed' | 'late' | 'no app';

/**
 * Opens the shopper's UPI app, waits until they have paid there, and returns the payment's result. Returns "late" if
 * they haven't paid within the time limit, and "no app" if the phone has no UPI app. `paymentQuery` is the part of the
 * app's link that describes the payment.
 */
export function* payWithUpiApp(
  orderCode: string,
  paymentQuery: string,
  unblockPage: UnblockPage,
): SagaGenerator<UpiAppResult> {
  const { selectedPaymentCode = '' } = yield* select(getPaymentData);
  // Android lets the shopper choose among the apps that open "upi://". An iPhone needs the link of the selected app.
  const appLink = (Platform.OS === 'ios' && UPI_APP_LINKS[selectedPaymentCode]) || 'upi://pay?';
  try {
    yield* call(() => Linking.openURL(appLink + paymentQuery));
  } catch {
    return 'no app';
  }
  yield* unblockPage();
  const { upiIntentTimer } = (yield* select(getQuickCheckoutReactConfigData)).common;
  const pollingTimes = {
    secondsBetween: upiIntentTimer?.verifyTransactionStatusApiInterval ?? 5,
    maxSeconds: upiIntentTimer?.verifyTransactionStatusApiLimit ?? 300,
  };
  return yield* pollForResult(pollingTimes, () => fetchPaymentResult(orderCode));
}

export const watchCreatePendingOrder = watchOnlinePayment(
  WATCH_CREATE_PENDING_PAYMENT_TRANSACTION_REQUEST_SAGA,
  createPendingOrderBody,
  function* createPendingPaymentTransaction(body, unblockPage): SagaGenerator<OutcomeCallback> {
    const { order, cartValidationResponse } = yield* call(createPendingOrderApi, body);
    const {
      orderCode = order?.code,
      intentURIData: paymentQuery,
      qrPaymentCode,
    } = cartValidationResponse?.authorizationResult ?? {};

    if (orderCode && paymentQuery) {
      const result = yield* payWithUpiApp(orderCode, paymentQuery, unblockPage);
      return result === 'Success'
        ? createApprovedOrderCallback(orderCode, reportPaymentAndShowOrder)
        : () => showErrorToast(UPI_FAILURE_MESSAGES[result]);
    }
    if (!orderCode || !qrPaymentCode) throw createPaymentError(CONFIGURATION_ERROR, orderCode);
    return function* showQrCode() {
      yield* put(updatePaymentDataWithQRCodeDataAction({ qrPaymentCode, orderCode }));
      yield* put(waitForQrPaymentAction({ orderCode }));
    };
  },
);

const isQrCodeSelected = (state: RootState) => getSelectedPaymentMethodSelector(state) === 'QR_CODE';

export const watchWaitForQrPayment = watch(
  WATCH_QR_PAYMENT_STATUS,
  'latest',
  function* handleQRPaymentStatusCheck({ payload: { orderCode } }: StartAction<{ orderCode: string }>) {
    const { common } = yield* select(getQuickCheckoutReactConfigData);
    const pollingTimes = {
      secondsBeforeFirst: common.checkQRStatusTimeoutInSecs ?? 45,
      secondsBetween: common.checkQRStatusIntervalInSecs ?? 5,
      maxSeconds: common.qrPaymentMaxAllowedTimeInSecs ?? 600,
    };
    const result = yield* pollForResult(pollingTimes, function* fetchResultWhileCodeIsShown() {
      const isCodeShown = yield* select(isQrCodeSelected);
      return isCodeShown ? yield* fetchPaymentResult(orderCode) : 'other method';
    });
    if (result === 'other method') return;
    if (result === 'Success') {
      yield* reportPaymentAndShowOrder(orderCode);
      return;
    }
    yield* put(updatePaymentDataWithQRCodeDataAction({ qrPaymentCode: '' }));
    showErrorToast(UPI_FAILURE_MESSAGES[result]);
  },
);

/** Names under which the web shop uses this code. */
export {
  watchCreatePendingOrder as watchCreatePendingPaymentTransactionRequestSaga,
  watchPlaceOrder as watchPlaceOrderRequestSaga,
  watchWaitForQrPayment as watchQRPaymentStatusSaga,
};
