/** Waits until the store's staff have taken the security tags off what was paid for. */
import { delay, put, type SagaGenerator, select } from 'typed-redux-saga';
import { logForDeveloper } from '@/platform/log';
import { getReactConfigStateSelector } from '@/services/configuration/configSelectors';
import { requestAsShopper } from '@/services/session/shopper';
import { type StartAction, watch } from '@/services/workers';
import { fetchOrderApi, type OrderToDetag } from '../api/detagging';
import {
  POLL_VERIFY_DETAGGING_APPROVAL_STATUS,
  VERIFY_DETAGGING_APPROVAL_STATUS,
  VERIFY_DETAGGING_APPROVAL_STATUS_FAILURE,
  VERIFY_DETAGGING_APPROVAL_STATUS_SUCCESS,
} from '../state/actionTypes';

interface Poll extends OrderToDetag {
  /** From 1 on. */
  retries: number;
  maxRetries: number;
  /** In seconds. */
  intervalDelay: number;
}

const poll = (payload: Poll) => ({ type: POLL_VERIFY_DETAGGING_APPROVAL_STATUS, payload });
const failure = { type: VERIFY_DETAGGING_APPROVAL_STATUS_FAILURE, payload: { error: true } };
const success = { type: VERIFY_DETAGGING_APPROVAL_STATUS_SUCCESS, payload: { redirect: true } };

export const watchVerifyDetaggingStatus = watch(
  VERIFY_DETAGGING_APPROVAL_STATUS,
  'every',
  function* handleVerifyDetaggingStatus({ payload }: StartAction<OrderToDetag>): SagaGenerator<void> {
    const { selfCheckout } = yield* select(getReactConfigStateSelector);
    const { initialDelay = 5, intervalDelay = 5, maxRetries = 600 } = selfCheckout?.detaggingMetrics ?? {};
    yield* delay(initialDelay * 1000);
    yield* put(poll({ ...payload, retries: 1, intervalDelay, maxRetries }));
  },
);

export const watchVerfiyDetaggingStatusPolling = watch(
  POLL_VERIFY_DETAGGING_APPROVAL_STATUS,
  'latest',
  function* handlePollVerifyDetaggingApprovalStatus({ payload }: StartAction<Poll>): SagaGenerator<void> {
    const { retries, maxRetries, intervalDelay } = payload;
    if (retries >= maxRetries - 2) return;
    try {
      const { orders } = yield* requestAsShopper(fetchOrderApi, payload);
      if (orders?.[0]?.hasDetagged) {
        yield* put(success);
        return;
      }
    } catch (error) {
      logForDeveloper(error);
      yield* put(failure);
      return;
    }
    yield* delay(intervalDelay * 1000);
    yield* put(poll({ ...payload, retries: retries + 1 }));
  },
);
