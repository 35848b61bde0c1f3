/** Sends the shopper to their bank, and takes what comes of it. */
import { buffers, eventChannel } from 'redux-saga';
import { call, put, type SagaGenerator, select, take } from 'typed-redux-saga';
import { showPaymentFailureModal } from '@/features/checkout/state/page';
import { logFailure } from '@/platform/log';
import { keepCookies } from '@/platform/webView/cookies';
import { AlertManager } from '@/services/alerts/alertManager';
import type { Payment, PaymentResult } from '../api/gateway';
import { payUGateway } from '../api/payU';
import { payUUpiGateway } from '../api/payUUpi';
import {
  createApprovedOutcome,
  getPaymentStatusEvent,
  PaymentError,
  type PaymentOutcome,
  reportPaymentStatus,
  showOrder,
} from './paymentOutcome';

/** Waits as long as it takes: the gateway tells when the shopper leaves the bank's page. */
function* payAtBank(payment: Payment): SagaGenerator<PaymentResult> {
  const gateway = payment.method === 'UPI' ? payUUpiGateway : payUGateway;
  const letCookiesGo = keepCookies();
  try {
    const first = buffers.dropping<PaymentResult>(1);
    const results = yield* call(() =>
      eventChannel<PaymentResult>((report) => gateway(payment, report), first),
    );
    try {
      return yield* take(results);
    } finally {
      results.close();
    }
  } catch (error) {
    logFailure('The payment gateway:', error);
    return { type: 'ERROR' };
  } finally {
    letCookiesGo();
  }
}

export function* handlePayuPayment(payment: Payment): SagaGenerator<PaymentOutcome> {
  const { type, transactionId } = yield* payAtBank(payment);
  const orderCode = payment.orderCode || transactionId;
  if (type === 'SUCCESS' && orderCode) return createApprovedOutcome(orderCode, showOrder);
  const { method: paymentMode } = payment;
  const isCancelled = type === 'CANCELLATION';
  const status = yield* select(getPaymentStatusEvent, isCancelled ? 'CANCELLED' : 'FAILURE', orderCode);
  throw new PaymentError(function* tell() {
    const isDeclined = type === 'FAILURE';
    if (isCancelled || isDeclined) reportPaymentStatus(status);
    if (isCancelled) AlertManager.showPaymentCancellationNotification();
    else yield* put(showPaymentFailureModal({ paymentMode, systemError: !isDeclined }));
  }, orderCode);
}
