/** Creates watchers, which wait for an action and start a worker, and the worker that most requests use. */
import {
  call,
  put,
  race,
  type SagaGenerator,
  take,
  takeEvery,
  takeLatest,
  takeLeading,
} from 'typed-redux-saga';
import { SESSION } from '@/config/actionTypes';
import type { RequestActionTypes } from '@/config/createActionTypes';
import { logFailure } from '@/platform/log';
import { isTemporaryFailure, toApiFailure } from './http';
import { requestAsShopper, type Shopper } from './session/shopper';
import { getStopLoadingActionType } from './slices/requestSlice';

export interface StartAction<Payload> {
  type: string;
  payload: Payload;
  /** True if the request refreshes data that is already shown. If no response arrives, the old data stays. */
  isBackgroundRefresh?: boolean;
}
export type Worker<Payload> = (action: StartAction<Payload>) => SagaGenerator<void>;
export type Watcher = () => SagaGenerator<void>;

/** Catches and logs the worker's errors. Otherwise, an error in one worker would stop all others. */
export const withErrorLog = <Args extends unknown[]>(
  logLabel: string,
  worker: (...args: Args) => SagaGenerator<unknown>,
) =>
  function* workerWithErrorLog(...args: Args): SagaGenerator<void> {
    try {
      yield* worker(...args);
    } catch (error) {
      logFailure(`${logLabel}:`, error);
    }
  };

/**
 * Returns a worker that is cancelled when an action of the given types is dispatched. Its slice then looks as if the
 * request had never started.
 */
export const cancelOn = <Payload>(cancelTypes: string | string[], worker: Worker<Payload>): Worker<Payload> =>
  function* cancellableWorker(action) {
    const { cancellingAction } = yield* race({
      result: call(worker, action),
      cancellingAction: take(cancelTypes),
    });
    if (cancellingAction) yield* put({ type: getStopLoadingActionType(action.type) });
  };

const TAKE_EFFECTS = { every: takeEvery, latest: takeLatest, leading: takeLeading };

/**
 * Creates a watcher for one action type. `mode` says what happens if the action is dispatched while a worker is
 * running:
 * - `every`: a second worker runs beside the first
 * - `latest`: the first worker is cancelled
 * - `leading`: the new action is ignored
 */
type Watch = <Payload>(type: string, mode: keyof typeof TAKE_EFFECTS, worker: Worker<Payload>) => Watcher;

/** Action types that have a watcher. In development, the app warns if a screen sends a request that has no watcher. */
export const watchedTypes = new Set<string>();

/**
 * Creates a watcher whose workers continue when the shopper signs in or out. Use it for data that is the same for all
 * shoppers.
 */
export const watchAcrossSessions: Watch = (type, mode, worker) =>
  function* watcher() {
    watchedTypes.add(type);
    yield* TAKE_EFFECTS[mode](type, withErrorLog(type, worker));
  };

/**
 * Creates a watcher whose workers are cancelled when the shopper signs in or out. Otherwise, the next shopper could see
 * data of the previous one.
 */
export const watch: Watch = (type, mode, worker) =>
  watchAcrossSessions(type, mode, cancelOn(Object.values(SESSION), worker));

/**
 * Creates a worker that sends a request as the current shopper, and dispatches the response or the error. After an
 * error for which `shouldRetry` returns true, the request is sent a second time.
 */
export const createRequestWorker = <Query, Data>(
  types: RequestActionTypes,
  sendRequest: (query: Query, shopper: Shopper) => Promise<Data>,
  shouldRetry?: (error: unknown) => boolean,
): Worker<Query> =>
  function* requestWorker({ payload, isBackgroundRefresh }) {
    try {
      const response = yield* requestAsShopper(sendRequest, payload, shouldRetry);
      yield* put({ type: types.FULFILLED, payload: response });
    } catch (error) {
      const failure = toApiFailure(error);
      // If a background refresh gets no response, keep the old data on the screen. After an error response, remove it,
      // because it may no longer exist. For example, the order that was being delivered has arrived.
      const mustKeepOldData = isBackgroundRefresh && isTemporaryFailure(failure);
      if (mustKeepOldData) throw error;
      yield* put({ type: types.REJECTED, payload: failure });
    }
  };
