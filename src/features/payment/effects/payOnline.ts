/** Sends the shopper to their bank or UPI app, and handles the result. */
import { buffers, eventChannel } from 'redux-saga';
import { call, put, type SagaGenerator, select, take } from 'typed-redux-saga';
import { showPaymentFailureModal } from '@/features/checkout/state/page';
import { logFailure } from '@/platform/log';
import { delayCookieClearing } from '@/platform/webView/cookies';
import { AlertManager } from '@/services/alerts/alertManager';
import type { Payment, PaymentResult } from '../api/gateway';
import { payUGateway } from '../api/payU';
import { payUUpiGateway } from '../api/payUUpi';
import {
  createApprovedOrderCallback,
  getPaymentStatusEvent,
  type OutcomeCallback,
  PaymentError,
  reportPaymentAndShowOrder,
  reportPaymentStatus,
} from './paymentOutcome';

/**
 * Opens the bank's page or the UPI app, and returns the result of the payment. Needs no timeout, because the gateway
 * also reports when the shopper leaves the bank's page.
 */
function* payThroughGateway(payment: Payment): SagaGenerator<PaymentResult> {
  const openGateway = payment.method === 'UPI' ? payUUpiGateway : payUGateway;
  // A sign-out during the payment must not clear the cookies of the bank's page.
  const allowCookieClearing = delayCookieClearing();
  try {
    // Only the first result is reliable. The gateway may report others after it.
    const firstResultOnly = buffers.dropping<PaymentResult>(1);
    const results = yield* call(() =>
      eventChannel<PaymentResult>((reportResult) => openGateway(payment, reportResult), firstResultOnly),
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
    allowCookieClearing();
  }
}

/**
 * Lets the shopper pay, and returns the callback that shows the order. If the payment fails, throws a `PaymentError` that
 * shows why.
 */
export function* payOnline(payment: Payment): SagaGenerator<OutcomeCallback> {
  const { type, transactionId } = yield* payThroughGateway(payment);
  // Without the order's code, the backend can find the order by the payment's number at the gateway.
  const orderCode = payment.orderCode || transactionId;
  if (type === 'SUCCESS' && orderCode)
    return createApprovedOrderCallback(orderCode, reportPaymentAndShowOrder);

  const isCancelled = type === 'CANCELLATION';
  const isSystemError = !isCancelled && type !== 'FAILURE';
  // Create the event now, because the cart may have another total by the time that the shopper sees the message.
  const statusEvent = yield* select(getPaymentStatusEvent, isCancelled ? 'CANCELLED' : 'FAILURE', orderCode);
  throw new PaymentError(function* showFailure() {
    // After a system error, the bank's decision is unknown, so there is no status to report.
    if (!isSystemError) reportPaymentStatus(statusEvent);
    if (isCancelled) AlertManager.showPaymentCancellationNotification();
    else yield* put(showPaymentFailureModal({ paymentMode: payment.method, systemError: isSystemError }));
  }, orderCode);
}

/** Names under which the web shop uses this code. */
export { payOnline as handlePayuPayment };
