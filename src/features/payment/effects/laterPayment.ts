/** Orders that are placed before they are paid. Of these, stores take those for a UPI app; no page starts the others yet. */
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
import { type LetGo, watchPayment } from './payNow';

const { CONFIGURATION_ERROR } = QUICK_CHECKOUT_ERRORS.PAYMENT.PAYMENT_TRANSACTION_SAGA.SYSTEM;

export const watchPlaceOrderRequestSaga = watchPayment(
  WATCH_PLACE_ORDER_REQUEST_SAGA,
  getCreatePaymentTransactionApiRequestData,
  function* placeOrder(body): SagaGenerator<PaymentOutcome> {
    const { order, cartValidationResponse: result } = yield* call(placeOrderApi, body);
    const code = order?.code;
    if (code && result?.authorizationResult?.paymentStatus === 'SUCCESS') return () => showOrder(code);
    throw createPaymentError(CONFIGURATION_ERROR, code);
  },
);

export const say = (message: string) => AlertManager.showToast({ message, type: TOAST_TYPE.ERROR });
export const WORDS = {
  Failed: 'Sorry, your payment attempt has failed. Please try again or choose other payment method.',
  late: "You've have exceeded the maximum time limit to complete the transaction. Please try again.",
  'no app': 'App not available on your device, please try another app for payment',
} as const;

/** All in seconds. */
interface PollingTimes {
  first?: number;
  every: number;
  most: number;
}

const STATUS_TIMEOUT_MS = 10000;

/** While another app is in front, a phone may have no line. The next answer says the same. */
function* fetchPaymentStatus(orderCode: string) {
  try {
    return (yield* withTimeout(STATUS_TIMEOUT_MS, () => call(verifyTransactionStatusApi, orderCode)))?.status;
  } catch (error) {
    logFailure('The status of a payment:', error);
    return undefined;
  }
}

/** Undefined: nobody waits for it any more. */
function* pollPaymentStatus(
  orderCode: string,
  { first = 0, every, most }: PollingTimes,
  isAwaited = (_: RootState) => true,
) {
  for (let passed = first; passed < most; passed += Math.max(every, 1)) {
    yield* delay(1000 * (passed === first ? first : every));
    if (!(yield* select(isAwaited))) return undefined;
    const status = yield* fetchPaymentStatus(orderCode);
    if (status === 'Success' || status === 'Failed') return status;
  }
  return 'late';
}

/** How iPhones open them. Elsewhere the phone asks which app to take. */
const UPI_APP_LINKS: Readonly<Record<string, string>> = {
  GPay: 'gpay://upi/pay?',
  PhonePe: 'phonepe://upi/pay?',
  Paytm: 'paytm://upi/pay?',
  BHIM: 'bhim://upi/pay?',
  CRED: 'credpay://upi/pay?',
};

/** Waits for what the shopper does in their UPI app. */
export function* payWithApp(orderCode: string, payment: string, letGo: LetGo) {
  const { selectedPaymentCode = '' } = yield* select(getPaymentDataReduxState);
  const link = (Platform.OS === 'ios' && UPI_APP_LINKS[selectedPaymentCode]) || 'upi://pay?';
  try {
    yield* call(() => Linking.openURL(link + payment));
  } catch {
    return 'no app';
  }
  yield* letGo();
  const { upiIntentTimer } = (yield* select(getQuickCheckoutReactConfigData)).common;
  const pace = {
    every: upiIntentTimer?.verifyTransactionStatusApiInterval ?? 5,
    most: upiIntentTimer?.verifyTransactionStatusApiLimit ?? 300,
  };
  return (yield* pollPaymentStatus(orderCode, pace)) ?? 'late';
}

export const watchCreatePendingPaymentTransactionRequestSaga = watchPayment(
  WATCH_CREATE_PENDING_PAYMENT_TRANSACTION_REQUEST_SAGA,
  getCreatePendingPaymentTransactionApiRequestData,
  function* createPendingPaymentTransaction(body, letGo): SagaGenerator<PaymentOutcome> {
    const { order, cartValidationResponse } = yield* call(createPendingPaymentTransactionApi, body);
    const {
      orderCode = order?.code,
      intentURIData,
      qrPaymentCode,
    } = cartValidationResponse?.authorizationResult ?? {};
    if (orderCode && intentURIData) {
      const outcome = yield* payWithApp(orderCode, intentURIData, letGo);
      return outcome === 'Success' ? createApprovedOutcome(orderCode, showOrder) : () => say(WORDS[outcome]);
    }
    if (!orderCode || !qrPaymentCode) throw createPaymentError(CONFIGURATION_ERROR, orderCode);
    return function* showCode() {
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
    const pace = {
      first: common.checkQRStatusTimeoutInSecs ?? 45,
      every: common.checkQRStatusIntervalInSecs ?? 5,
      most: common.qrPaymentMaxAllowedTimeInSecs ?? 600,
    };
    const outcome = yield* pollPaymentStatus(orderCode, pace, isQrCodeSelected);
    if (outcome === 'Success') yield* showOrder(orderCode);
    else if (outcome) {
      yield* put(updatePaymentDataWithQRCodeDataAction({ qrPaymentCode: '' }));
      say(WORDS[outcome]);
    }
  },
);
