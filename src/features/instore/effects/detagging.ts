/** Waits until the store's staff have removed the security tags from the products that the shopper has paid for. */
import { delay, put, type SagaGenerator, select } from 'typed-redux-saga';
import { logForDeveloper } from '@/platform/log';
import { getConfiguration } from '@/services/configuration/configSelectors';
import { requestAsShopper } from '@/services/session/shopper';
import { type StartAction, watch } from '@/services/workers';
import { type DetaggingStatusQuery, fetchDetaggingStatusApi } from '../api/detagging';
import {
  POLL_VERIFY_DETAGGING_APPROVAL_STATUS,
  VERIFY_DETAGGING_APPROVAL_STATUS,
  VERIFY_DETAGGING_APPROVAL_STATUS_FAILURE,
  VERIFY_DETAGGING_APPROVAL_STATUS_SUCCESS,
} from '../state/actionTypes';

interface PollingState extends DetaggingStatusQuery {
  /** Number of the next request, starting at 1. */
  retries: number;
  maxRetries: number;
  /** Time between two requests, in seconds. */
  intervalDelay: number;
}

const createPollAction = (payload: PollingState) => ({
  type: POLL_VERIFY_DETAGGING_APPROVAL_STATUS,
  payload,
});
const FAILURE_ACTION = { type: VERIFY_DETAGGING_APPROVAL_STATUS_FAILURE, payload: { error: true } };
const SUCCESS_ACTION = { type: VERIFY_DETAGGING_APPROVAL_STATUS_SUCCESS, payload: { redirect: true } };

/** Starts the requests for the detagging status, with the delays from the configuration. */
export const watchVerifyDetaggingStatus = watch(
  VERIFY_DETAGGING_APPROVAL_STATUS,
  'every',
  function* handleVerifyDetaggingStatus({ payload }: StartAction<DetaggingStatusQuery>): SagaGenerator<void> {
    const { selfCheckout } = yield* select(getConfiguration);
    const { initialDelay = 5, intervalDelay = 5, maxRetries = 600 } = selfCheckout?.detaggingMetrics ?? {};
    yield* delay(initialDelay * 1000);
    yield* put(createPollAction({ ...payload, retries: 1, intervalDelay, maxRetries }));
  },
);

/** Requests the detagging status once. If the tags are still on, waits and then starts the next request. */
export const watchDetaggingStatusPolling = watch(
  POLL_VERIFY_DETAGGING_APPROVAL_STATUS,
  'latest',
  function* handlePollVerifyDetaggingApprovalStatus({
    payload,
  }: StartAction<PollingState>): SagaGenerator<void> {
    const { retries, maxRetries, intervalDelay } = payload;
    // The configured maximum is two higher than the number at which the requests end.
    const hasReachedLimit = retries >= maxRetries - 2;
    if (hasReachedLimit) return;
    try {
      const { orders } = yield* requestAsShopper(fetchDetaggingStatusApi, payload);
      const [order] = orders ?? [];
      if (order?.hasDetagged) {
        yield* put(SUCCESS_ACTION);
        return;
      }
    } catch (error) {
      logForDeveloper(error);
      yield* put(FAILURE_ACTION);
      return;
    }
    yield* delay(intervalDelay * 1000);
    yield* put(createPollAction({ ...payload, retries: retries + 1 }));
  },
);

/** Names under which the web shop uses this code. */
export { watchDetaggingStatusPolling as watchVerfiyDetaggingStatusPolling };
